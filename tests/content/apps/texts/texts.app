# Texts in all languages of the game, and all that can be done with them.
title "Texts"
package tillory.texts
order 1001

scene Main
    - Camera  at 0 5 -100
        Camera size=5 backgroundColor=#FBF3E4
    - Texts  texts
