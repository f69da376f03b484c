-- situation: camp
-- His Command Centre opens one asteroid after the other, the invasion that runs, and at last the black hole.
-- cannot bear work: it counts the levels of his Command Centre
is_interrupted = true -- He is told of his new levels, and shown what they bring, before the story begins.
wait_for_home()
wait_for_map()
local function invaded()
    return world("map", asteroid(500201), "state") == 10 or world("map", asteroid(500202), "state") == 10
end
for level = 2, 5 do
    expect("whether he may join an invasion", invaded(), false)
    command("upgrade_by_itself", 0, { building = 1, seconds = 2 })
    finish(1)
    wait_until("the level " .. level, function() return world("user", "upgrades", 40100) == 40100 + level end, 10)
end
wait_until("the invasion", invaded, 10)
expect_soon("the letters that his badge counts", function()
    return tonumber(texts_of("UIFormInboxButton"):match("%d+"))
end, messages())
wait_until("the black hole", function() return world("zerg", "campaign_state", "state") == 1 end, 10)
wait_until("the story of the black hole", story_waits, 60)
settled_picture("black_hole")
