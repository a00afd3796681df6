// The system may run the location task without any screen, so it is defined before all else.
import '#/drivers/locationTask';
import './pushes/presentation';
import { registerRootComponent } from 'expo';
import { App } from './App';
import { installFatalErrorRecorder } from './fatalError';

installFatalErrorRecorder();
registerRootComponent(App);
