# From the field to the market, on a belt.
like start/main
- MainMenu  menu
- Lane  lane
- Field  field
- Yard  yard
    Things/Belt/Conveyor/TYCConveyorBelt rbuttonYard={target=Yard/Things/Belt/YardButton/TYClickableObject}
        rbuttonBarn={target=Barn/Things/Belt/BarnButton/TYClickableObject}
        rbuttonMarket={target=Market/Things/Hatch/MarketButton/TYClickableObject}
        rsocketYard={target=Yard/Things/Belt/Conveyor/Track/TYSocket} rsocketBarn={target=Barn/Things/Belt/Conveyor/Track/TYSocket}
        rsocketMarket={target=Market/Things/Hatch/Conveyor/Track/TYSocket}
        yardTopLight=Yard/Things/Belt/Conveyor/Gate/Lamp marketTopLight=Market/Things/Hatch/Conveyor/Gate/Lamp
        yardBotLight=Yard/Things/Belt/YardButton/Light barnBotLight=Barn/Things/Belt/BarnButton/Light
        martketBotLight=Market/Things/Hatch/MarketButton/Light elevatorYard=Yard/Things/Belt/Conveyor/Animator
        elevatoeBarn={target=Barn/Things/Belt/Conveyor/Animator} elevatorMarket={target=Market/Things/Hatch/Conveyor/Animator}
        entrys=[{width=5.4 socket={target=Yard/Things/Belt/Conveyor/Track/TYSocket}}
            {width=7 socket={target=Barn/Things/Belt/Conveyor/Track/TYSocket}}
            {width=4 socket={target=Market/Things/Hatch/Conveyor/Track/TYSocket}}]
- Barn  barn
- Market  market
- Kitchen  kitchen
- Washroom  washroom
