-- situation: invaded
-- live_two.lua watches this battle.
-- cannot bear cuts: the other one waits for what is said once
wait_for_map()
listen()
set_speed(1)
scan()
deploy_army(-22, 5)
while not hears("I see you") do
    say("come and see")
    rest(0.3)
end
expect("one more unit", try_deploy(600, 3, -22), true)
wait_for_object("UIFormEmoticons/ReceivedHolder/GoodGame(Clone)")
say("thank you")
wait_until("the own word", function() return hears("thank you") end)
surrender()
wait_for_battle("over", 60)
pass(3)
local letters = "my battle has " .. #battle_log() .. " letters"
say(letters)
wait_until("the own word", function() return hears(letters) end)
