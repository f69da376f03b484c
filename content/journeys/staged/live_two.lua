-- situation: invaded
wait_for_home()
listen()
wait_until("the invitation", function() return hears("come and see") end)
restart() -- The squad's records come with the world.
watch_live(who_said("come and see"))
wait_for_battle("running")
say("I see you")
wait_for_object("UIFormEmoticons/#PopupButton")
tap("UIFormEmoticons/#PopupButton")
rest(0.3)
tap("UIFormEmoticons/#GoodGame")
wait_until("thanks", function() return hears("thank you") end)
