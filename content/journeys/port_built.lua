-- situation: outpost
-- A season begins for a player without a Galactic Port. He takes part, builds it, and sees the pass.
-- cannot bear work: it counts the levels of his Command Centre
is_interrupted = true -- He is told of his new levels, and shown what they bring.
leave_open("UIFormPassSeasonStarted")
wait_for_home()
wait_for_map()
for level = 4, 6 do
    command("upgrade_by_itself", 0, { building = object_of(40100), seconds = 2 })
    finish(object_of(40100))
    wait_until("the level " .. level, function() return world("user", "upgrades", 40100) == 40100 + level end, 10)
end
wait_until("the season", function()
    if story_waits() then go_on_with_story() end
    return sees("UIFormPassSeasonStarted/#ParticipateButton")
end, 60)
settle()
tap("UIFormPassSeasonStarted/#ParticipateButton")
wait_for_object("UIFormShop/#32100/#Price")
settle(30)
tap("UIFormShop/#32100/#Price")
wait_for_object("UIFormOrvantaPort/#ItemButton")
settled_picture("pass")
expect("the port", world("galactic_port", "data", "built"), 1)
wait_until_sent()
