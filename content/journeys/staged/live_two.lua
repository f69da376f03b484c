-- situation: invaded
-- cannot bear cuts: whose line is cut while he watches finds himself at home
wait_for_home()
listen()
wait_until("the invitation", function() return hears("come and see") end)
restart() -- The squad's records come with the world.
set_speed(1) -- as the other one
watch_live(who_said("come and see"))
wait_for_battle("running")
say("I see you")
send_emoticon("GoodGame")
wait_until("thanks", function() return hears("thank you") end)
wait_for_battle("over", 60)
wait_until("the word that it was the same battle", function()
    return hears("my battle has " .. #battle_log() .. " letters")
end)
