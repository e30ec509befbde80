# All that a maker may plug in: the family's other apps in the title, advertisements in the two rooms. Saving is on.
title "Frame room"
package tillory.frameroom
order 1004

scene Main
    - Game  start/game
        - Camera
            - Interface  interface/game
    - Version  frame/version
    - MainMenu  menu
    - Yard  yard  at 60 0
    - Shed  shed  at 120 0
    - Drawer  house/drawer
    - Ads  frame/ads
        AdsManager debugMode=true currentAdType=Hearts
        FakeAdsSwitch
    - Reports
        FirebaseFreemiumEvents trackedOutfits=[{_shareItem=Yard/Things/Mannequin/Figure/Outfit/Suit}]
        FB_Outfit_UsageEvent eventName=outfits parameterName=Suits
            trackedOutfits=[{_shareItem=Yard/Things/Mannequin/Figure/Outfit/Suit}]
        FB_Character_UsageEvent eventName=usage parameterName=Guests characterReference={_shareItem=Yard/Things/CH_Guest}
        HUD_CrossPromoBanner_EventDispatcher parameterValue=banner
    - Locker  frame/locker  at 0 -200
        CharacterLocker rewardedVideoButtons=[GuestLock MannequinLock BasketLock DogLock StageLock]
        - GuestLock  frame/lock
            RewardedVideoButton buttonType=Character characterReference={_shareItem=Yard/Things/CH_Guest}
            - Badge  at 0 1
        - MannequinLock  frame/lock
            RewardedVideoButton buttonType=Mannequin parentReference={target=Yard/Things/Mannequin}
            BoxCollider size=(1.8 3.6) offset=(0 1.5)
            - Badge  at 0 1.1
        - BasketLock  frame/lock
            RewardedVideoButton buttonType=Basket parentReference={target=Yard/Things/Basket}
            BoxCollider size=(2.2 1.4) offset=(0 0.3)
            - Badge  at 0 0.3
        - DogLock  frame/lock
            RewardedVideoButton buttonType=Pet parentReference={target=Shed/Things/Dog}
            BoxCollider size=(2.6 2.2)
            - Badge  at -0.4 -0.2
        - StageLock  frame/lock
            RewardedVideoButton buttonType=Special parentReference={target=Shed/Things/Stage}
                specialRoomClassComponent={target=Shed/Things/Stage}
            BoxCollider size=(3.4 2.2) offset=(0 1.1)
            - Badge  at 0 1.2
