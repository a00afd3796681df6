/** The names in a list of the menu, "#" included where they have one. */
export const names = (list: string) => list.trim().split(/,\s+/);

/** What can be added to everything that the Trattoria sulla Mosa bakes. */
export const sullaMosaToppings = names(`
  #acciughe, #aglio, #basilico fresco, #bresaola, #burrata, #capperi, #carciofi, #cipolla rossa,
  #crema di tartufo, #fior di latte, #friarielli, #funghi champignon, #gorgonzola, #grana padano,
  #mascarpone, #melanzane, #mozzarella, #mozzarella di bufala, #nduja calabrese, #noci,
  #olio extravergine, #olio piccante, #olive nere, #olive taggiasche, #origano, #pancetta, #patate,
  #pecorino romano, #pepe nero, #peperoni, #pesto di basilico, #pinoli, #pomodorini,
  #pomodorini secchi, #pomodoro, #porcini, #prosciutto cotto, #prosciutto crudo, #provola affumicata,
  #radicchio, #ricotta, #rucola, #salame piccante, #salsiccia, #scamorza, #speck, #spinaci,
  #stracchino, #tonno, #uovo, acciughe del cantabrico, aceto balsamico, ananas, asparagi,
  bottarga di muggine, briciole di tarallo, broccoli, burro alle erbe, caciocavallo,
  carpaccio di manzo, castagne, cavolfiore arrosto, ceci croccanti, cicoria ripassata, cime di rapa,
  cipolla caramellata, cipolla fritta, confettura di fichi, coppa, crema di carciofi, crema di ceci,
  crema di noci, crema di pistacchio, crema di zucca, culatello, doppia mozzarella, emmental,
  erba cipollina, fave, feta, fichi freschi, finocchietto, fiori di zucca, fonduta di formaggio,
  funghi cardoncelli, gamberetti, glassa di balsamico, granella di pistacchio, guanciale,
  indivia belga, lardo di colonnata, lonza affumicata, mais, mandorle tostate, melanzane fritte,
  menta, miele, mortadella, mozzarella senza lattosio, mozzarella vegana, olive verdi,
  parmigiano 24 mesi, peperoncino fresco, pere, pesto di pistacchio, pesto rosso, piselli,
  pollo arrosto, polpettine al sugo, pomodorini gialli del piennolo, porri, prosciutto di praga,
  rosmarino, salmone affumicato, salsa piccante, salsa tartufata, seitan, semi di sesamo,
  sfoglie di patate, stracciatella, tacchino affumicato, taleggio, tofu affumicato, uva,
  verza stufata, wurstel, zafferano, zucchine grigliate
`);
