# The family's house.
title "Home"
package tillory.home
order 1

scene Main
    - Camera  at 0 5 -100
        Camera size=5
    - Bedroom  bedroom
