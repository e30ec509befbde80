# Pets of all kinds, and what makes them merry.
like start/main
- MainMenu  menu
- Yard  yard
- Shop  shop
- Salon  salon
- Playroom  playroom
- Reports
    TYCPetsAnalytics
