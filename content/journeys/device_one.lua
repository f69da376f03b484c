-- The player goes on on another device (device_two.lua): this one keeps away until he wants it back.
wait_for_home()
tell("home")
for _ = 1, 15 do
    say("is anybody there?") -- any call would sign in again and throw the other one out
    rest(0.2)
end
restart()
expect("the collector's place", world("map", "2", "x"), 20)
