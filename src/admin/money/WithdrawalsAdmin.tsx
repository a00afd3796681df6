import { Card, Heading } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { prose } from '#/ui/theme';

/** Points never leave the circuit: there is nothing to review, and this says why. */
export function WithdrawalsAdmin() {
  return (
    <>
      <Heading message="Prelievi e conversioni" />
      <Card title="Nessuna richiesta">
        <Text
          message="Le conversioni e i prelievi sono disattivati dal 4 settembre 2026: Nubix è un buono sconto del circuito e non è convertibile in denaro, criptovalute o altri mezzi di pagamento."
          style={prose}
        />
      </Card>
      <Card title="Pratiche storiche">
        <Text
          message="In Nubix non risulta alcuna richiesta di prelievo registrata, quindi non c’è nulla da rifiutare o rimborsare. Se una pratica storica comparisse in una migrazione futura, il rifiuto con rimborso NB andrà aggiunto con un registro contabile dedicato."
          style={prose}
        />
      </Card>
    </>
  );
}
