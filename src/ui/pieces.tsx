export { Button } from './Button';
export { Card, Heading } from './Card';
export { Failure, Notice } from './Notice';
export { Spinner } from './Spinner';
