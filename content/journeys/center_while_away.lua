-- situation: camp
-- While he is away his Command Centre reaches the level that opens the invasions. The one that runs has begun for him,
-- too, and its first attempts are free. He is told of his own new level as well.
-- cannot bear work: it counts the levels of his Command Centre
-- cannot bear levels: he is told of one
leave_open("NewLevel")
wait_for_map()
local center = 1
for level = 2, 4 do
    command("upgrade_by_itself", 0, { building = center, seconds = 2 })
    wait_until("the level " .. level, function() return world("map", center, "state") == 2 end, 20)
end
command("upgrade_by_itself", 0, { building = center, seconds = 1200 })
local level = world("user", "stats", "level")
be_away(1500)
expect("his Command Centre", center_level(), 5)
expect("his level", world("user", "stats", "level"), level + 1)
wait_for_object("NewLevel/#Take")
settled_picture("level")
tap("NewLevel/#Take")

fly_to_invasion()
settled_picture("invasion")
expect("whether he may attack at once", sees("UIFormInvasionCampaignEvent/#AttackButton"), true)
