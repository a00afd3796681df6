import type { Section } from './dishes';

/** Pizzeria Vesuvio. */
export const vesuvioMenu: Section[] = [
  {
    category: 'pizza',
    dishes: [
      [
        'Marinara',
        8,
        'Pomodoro San Marzano, aglio, origano e olio extravergine. Senza formaggio, come a Napoli.',
      ],
      ['Margherita', 9.5, 'Pomodoro San Marzano, fior di latte di Agerola e basilico fresco.'],
      [
        'Margherita con bufala',
        12.5,
        'Pomodoro San Marzano e mozzarella di bufala campana, aggiunta a fine cottura.',
      ],
      ['Napoli', 11, 'Pomodoro, fior di latte, acciughe di Cetara e origano.'],
      ['Romana', 11.5, 'Pomodoro, fior di latte, acciughe e capperi di Pantelleria.'],
      ['Diavola', 12, 'Pomodoro, fior di latte e spianata calabrese piccante.'],
      [
        'Prosciutto e funghi',
        12.5,
        'Pomodoro, fior di latte, prosciutto cotto arrosto e champignon freschi.',
      ],
      ['Capricciosa', 13.5, 'Pomodoro, fior di latte, prosciutto cotto, champignon, carciofi e olive nere.'],
      [
        'Quattro stagioni',
        13.5,
        'Quattro spicchi: carciofi, prosciutto cotto, champignon, olive e acciughe.',
      ],
      [
        'Quattro formaggi',
        13.5,
        'Fior di latte, gorgonzola dolce, fontina e parmigiano 24 mesi. Senza pomodoro.',
      ],
      ['Ortolana', 12.5, 'Pomodoro, fior di latte, zucchine, melanzane e peperoni grigliati ogni mattina.'],
      ['Parmigiana', 13, 'Pomodoro, provola affumicata, melanzane fritte, parmigiano e basilico.'],
      [
        'Salsiccia e friarielli',
        14,
        'Provola, salsiccia a punta di coltello e friarielli saltati con aglio e peperoncino.',
      ],
      ['Tonno e cipolla', 12.5, 'Pomodoro, fior di latte, filetti di tonno e cipolla rossa di Tropea.'],
      ['Bismarck', 12.5, 'Pomodoro, fior di latte, prosciutto cotto e un uovo cotto al centro.'],
      ['Speck e gorgonzola', 14, 'Fior di latte, gorgonzola, speck dell’Alto Adige e noci.'],
      [
        'Crudo e rucola',
        14.5,
        'Pomodoro, fior di latte, prosciutto crudo di Parma, rucola e scaglie di grana.',
      ],
      ['Bresaola', 15, 'Fior di latte, bresaola della Valtellina, rucola, grana e limone.'],
      ['Porcini e tartufo', 18, 'Fior di latte, porcini trifolati, crema di tartufo nero e prezzemolo.'],
      [
        'Mortadella e pistacchio',
        15.5,
        'Fior di latte, mortadella di Bologna, stracciatella e granella di pistacchio di Bronte.',
      ],
      ['Frutti di mare', 17, 'Pomodoro, cozze, vongole, gamberi e calamari, con aglio e prezzemolo.'],
      ['’Nduja e burrata', 16, 'Pomodoro, ’nduja di Spilinga e una burrata intera, messa a crudo.'],
      ['Calzone classico', 13, 'Ripieno di ricotta, fior di latte, prosciutto cotto e salame napoletano.'],
      ['Calzone fritto', 14, 'Ricotta di bufala, cicoli, provola e pepe nero, fritto al momento.'],
      [
        'La Liegese',
        15,
        'Fior di latte, polpettine di manzo, cipolla stufata e sciroppo di Liegi: Napoli incontra la Mosa.',
      ],
      [
        'Vesuvio',
        17.5,
        'La pizza della casa, con il bordo ripieno di ricotta e il centro alto come il suo vulcano: pomodorini gialli del Piennolo, provola affumicata, salsiccia piccante, friarielli e un filo d’olio al peperoncino. Chiedici di spegnerla, se la vuoi dolce: mettiamo il peperoncino a parte.',
      ],
    ],
  },
  {
    category: 'altro',
    topping_price: 0,
    dishes: [
      ['Olive all’ascolana', 7.5, 'Otto olive verdi ripiene di carne, impanate e fritte.'],
      ['Crocchè di patate', 6, 'Quattro crocchè con cuore di provola.'],
      ['Arancini al ragù', 7, 'Due arancini di riso con ragù, piselli e caciocavallo.'],
      ['Bruschette al pomodoro', 6.5, 'Pane cotto a legna, pomodoro a cubetti, aglio e basilico.'],
      ['Focaccia al rosmarino per due, con sale grosso', 7, 'Appena sfornata, da strappare con le mani.'],
      ['Caprese', 10.5, 'Mozzarella di bufala, pomodoro cuore di bue e basilico.'],
    ],
  },
  {
    category: 'dolce',
    dishes: [
      ['Tiramisù', 6.5, 'Savoiardi, caffè, mascarpone e cacao amaro, preparato ogni mattina.'],
      ['Cannolo siciliano', 5, 'Riempito al momento con ricotta di pecora e gocce di cioccolato.'],
      ['Babà al rum', 6, 'Soffice, bagnato a lungo, con crema pasticcera.'],
      ['Panna cotta ai frutti rossi', 5.5, 'Con lamponi e fragole di Wépion, quando è stagione.'],
    ],
  },
  {
    category: 'bevanda',
    dishes: [
      ['Acqua naturale 50 cl', 3],
      ['Acqua frizzante 50 cl', 3],
      ['Cola', 3.5],
      ['Aranciata 33 cl', 3.5],
      ['Chinotto 27,5 cl', 4],
      ['Birra chiara belga 33 cl', 4.5],
      ['Birra d’abbazia ambrata 33 cl', 5.5],
      ['Falanghina del Sannio 75 cl', 22, '', { image_url: null }],
    ],
  },
];
