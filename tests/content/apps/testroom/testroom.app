# One of each thing that can be touched.
title "Test room"
package tillory.testroom
order 1000

scene Main
    - Camera  at 0 5 -100
        Camera size=5
    - Play  play
