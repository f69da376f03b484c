-- situation: invaded
-- cannot bear cuts: whose line is cut while he watches finds himself at home
wait_for_home()
listen()
wait_until("the call for help", function() return hears("come and help") end)
restart() -- The squad's records come with the world.
watch_live(who_said("come and help"))
wait_for_battle("running")
say("I see you")
send_help(2001, -3, -11)
wait_for_battle("over", 300)
wait_until("the word that it was the same battle", function()
    return hears("my battle has " .. #battle_log() .. " letters")
end)
