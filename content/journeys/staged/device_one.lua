-- situation: camp
-- The player goes on on another device (device_two.lua): this one keeps away until he wants it back. Played until the
-- other has finished.
-- cannot bear cuts: who connects last takes the game over
wait_for_home()
tell("home")
wait_for_object("UIFormPopup")
rest(0.3)
picture("other_device")
tell(text_of("UIFormPopup/Dialog/Room/Panel/Header/Title"))
while true do
    say("is anybody there?") -- any call would sign in again and throw the other one out
    rest(0.2)
end
