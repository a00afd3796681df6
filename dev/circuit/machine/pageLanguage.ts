const languages = ['it', 'fr', 'en', 'es'];

/** What the pages around the app say, by the Italian that they are written in. */
const texts: [italian: string, french: string, english: string, spanish: string][] = [
  // The phone's page and the sign-in
  ['Notifiche di prova', 'Notifications d’essai', 'Test notifications', 'Notificaciones de prueba'],
  ['Ordini nella rete', 'Commandes dans le réseau', 'Orders in the network', 'Pedidos en la red'],
  ['Sezioni della Home', 'Sections de l’accueil', 'Sections of the home', 'Secciones del inicio'],
  ['Una squadra numerosa', 'Une grande équipe', 'A large team', 'Un equipo numeroso'],
  ['Guasti di prova', 'Pannes d’essai', 'Trouble to try', 'Averías de prueba'],
  ['Chi sei?', 'Qui êtes-vous ?', 'Who are you?', '¿Quién eres?'],
  [
    'Il circuito locale ha già queste persone.',
    'Le circuit local connaît déjà ces personnes.',
    'The local circuit already has these people.',
    'El circuito local ya tiene a estas personas.',
  ],
  ['Chiudi', 'Fermer', 'Close', 'Cerrar'],
  [
    'Socia con una rete e due anni di punti',
    'Membre, avec un réseau et deux ans de points',
    'Member with a network and two years of points',
    'Socia con una red y dos años de puntos',
  ],
  ['Titolare ·', 'Titulaire ·', 'Owner ·', 'Titular ·'],
  ['Responsabile ·', 'Responsable ·', 'Manager ·', 'Responsable ·'],
  ['la rete più grande', 'le plus grand réseau', 'the largest network', 'la red más grande'],
  ['Dipendente in turno ·', 'Employée en service ·', 'Employee on shift ·', 'Empleada de turno ·'],
  [
    'Dipendente fuori turno ·',
    'Employée hors service ·',
    'Employee off shift ·',
    'Empleada fuera de turno ·',
  ],
  ['Driver approvato ·', 'Livreur approuvé ·', 'Approved driver ·', 'Repartidor aprobado ·'],
  ['Amministratrice', 'Administratrice', 'Administrator', 'Administradora'],
  [
    'Nuovo accesso, ancora senza profilo',
    'Nouvel accès, encore sans profil',
    'New sign-in, no profile yet',
    'Acceso nuevo, aún sin perfil',
  ],
  // The payment
  ['Pagamento riuscito.', 'Paiement réussi.', 'Payment made.', 'Pago realizado.'],
  [
    'La banca sta verificando il pagamento.',
    'La banque vérifie le paiement.',
    'The bank is checking the payment.',
    'El banco está verificando el pago.',
  ],
  [
    'La carta è stata rifiutata.',
    'La carte a été refusée.',
    'The card was declined.',
    'La tarjeta fue rechazada.',
  ],
  [
    'Il link di pagamento è scaduto.',
    'Le lien de paiement a expiré.',
    'The payment link has expired.',
    'El enlace de pago ha caducado.',
  ],
  [
    'Il pagamento è stato annullato.',
    'Le paiement a été annulé.',
    'The payment was cancelled.',
    'El pago se anuló.',
  ],
  ['Pagamento', 'Paiement', 'Payment', 'Pago'],
  ['· Ordine #', '· Commande #', '· Order #', '· Pedido #'],
  ['· Consegna ', '· Livraison ', '· Delivery ', '· Entrega '],
  ['Carta di prova', 'Carte d’essai', 'Test card', 'Tarjeta de prueba'],
  [
    'Paga, con verifica della banca',
    'Payer, avec vérification de la banque',
    'Pay, checked by the bank',
    'Pagar, con verificación del banco',
  ],
  [
    'Paga con una carta rifiutata',
    'Payer avec une carte refusée',
    'Pay with a declined card',
    'Pagar con una tarjeta rechazada',
  ],
  ['>Paga ', '>Payer ', '>Pay ', '>Pagar '],
  [
    'Rinuncia e torna al negozio',
    'Renoncer et revenir au magasin',
    'Give up and go back to the store',
    'Renunciar y volver a la tienda',
  ],
  ['Torna al negozio', 'Revenir au magasin', 'Back to the store', 'Volver a la tienda'],
  [
    'Puoi chiudere questa pagina.',
    'Vous pouvez fermer cette page.',
    'You can close this page.',
    'Puedes cerrar esta página.',
  ],
  // What can be tried
  ['>A <', '>À <', '>To <', '>A <'],
  ['Livello', 'Niveau', 'Level', 'Nivel'],
  ['>nessuno<', '>aucun<', '>none<', '>ninguno<'],
  ['Permesso del telefono', 'Autorisation du téléphone', 'The phone’s permission', 'Permiso del teléfono'],
  ['>da chiedere<', '>à demander<', '>not asked yet<', '>por pedir<'],
  ['>dato<', '>donnée<', '>given<', '>concedido<'],
  ['>negato<', '>refusée<', '>denied<', '>denegado<'],
  ['telefoni raggiunti', 'téléphones atteints', 'phones reached', 'teléfonos alcanzados'],
  [
    'Qualcuno ordina e paga: chi sta sopra riceve subito la sua commissione.',
    'Quelqu’un commande et paie : ceux qui sont au-dessus reçoivent aussitôt leur commission.',
    'Somebody orders and pays: whoever stands above gets their commission at once.',
    'Alguien pide y paga: quienes están por encima reciben enseguida su comisión.',
  ],
  ['Nella rete di', 'Dans le réseau de', 'In the network of', 'En la red de'],
  [' ha ordinato.', ' a commandé.', ' has ordered.', ' ha pedido.'],
  [
    'La Home le rilegge quando torna in primo piano.',
    'L’accueil les relit quand il revient au premier plan.',
    'The home reads them again when it comes back to the front.',
    'El inicio las relee cuando vuelve al primer plano.',
  ],
  [
    'Riempie un punto vendita di persone, con turni, ore e compensi.',
    'Remplit un point de vente de personnes, avec leurs services, heures et rémunérations.',
    'Fills a store with people, their shifts, hours and pay.',
    'Llena un punto de venta de personas, con turnos, horas y compensaciones.',
  ],
  ['Punto vendita', 'Point de vente', 'Store', 'Punto de venta'],
  ['Porta a 60 persone', 'Porter à 60 personnes', 'Bring it to 60 people', 'Llevar a 60 personas'],
  ["' persone'", "' personnes'", "' people'", "' personas'"],
  [
    'Eseguita, ma un servizio intermedio ha smesso di aspettare',
    'Exécutée, mais un service intermédiaire a cessé d’attendre',
    'Done, but a gateway stopped waiting',
    'Ejecutada, pero un servicio intermedio dejó de esperar',
  ],
  [
    'Eseguita, ma la risposta si perde',
    'Exécutée, mais la réponse se perd',
    'Done, but the reply gets lost',
    'Ejecutada, pero la respuesta se pierde',
  ],
  ['Non arriva', 'N’arrive pas', 'Never arrives', 'No llega'],
  ['Risposta in ritardo', 'Réponse en retard', 'Late reply', 'Respuesta con retraso'],
  ['Rifiutata', 'Refusée', 'Refused', 'Rechazada'],
  ['Risposta illeggibile', 'Réponse illisible', 'Unreadable reply', 'Respuesta ilegible'],
  [
    'Rimandata a un altro indirizzo',
    'Renvoyée à une autre adresse',
    'Sent on to another address',
    'Enviada a otra dirección',
  ],
  [
    'Che cosa succede alla prossima richiesta dell’app?',
    'Qu’arrive-t-il à la prochaine requête de l’app ?',
    'What happens to the app’s next request?',
    '¿Qué le pasa a la próxima solicitud de la app?',
  ],
  [
    'Solo se l’indirizzo finisce con',
    'Seulement si l’adresse finit par',
    'Only if the address ends in',
    'Solo si la dirección termina en',
  ],
  ['Ultime richieste', 'Dernières requêtes', 'Latest requests', 'Últimas solicitudes'],
  ["'Pronto: '", "'Prêt : '", "'Ready: '", "'Listo: '"],
];

/** A page around the app in the first language of the browser that there is; Italian, as it is written, without one. */
export function inLanguageOf(browser: string | undefined, page: string): string {
  const asked = (browser ?? '').split(',').map((language) => language.trim().slice(0, 2).toLowerCase());
  const language = asked.find((one) => languages.includes(one)) ?? 'it';
  const place = languages.indexOf(language);
  if (place === 0) return page;
  return texts.reduce(
    (written, row) => written.replaceAll(row[0], () => row[place] as string),
    page.replace('<html lang="it">', `<html lang="${language}">`),
  );
}
