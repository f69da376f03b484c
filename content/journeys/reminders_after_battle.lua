-- situation: outpost
-- Whoever leaves after a battle is reminded of his hero and of his ship; while a factory works, of the whole army instead.
wait_for_map()
local pad, ship, factory = object_of(46200), object_of(90100), object_of(50100)
local function expect_reminder(words, seconds)
    local found = reminder_in(words)
    expect("\"" .. words .. "\" in " .. found .. " s", math.abs(found - seconds) <= 2, true)
end
scan("Kestrel")
deploy_army(-14)
expect("the ship's strike", try_deploy(2000, 0, -8), true)
pass(50)
surrender()
finish_battle()
go_home()

command("recharge_all", ship)
local hero = world("map", pad, "at")
leave()
expect_reminder("is ready for battle", hero - now())
expect_reminder("fully charged", 18)
come_back()
wait_for_map()

command("order", factory, { unit_class_id = 400 })
leave()
expect_reminder("army is ready", hero - now())
expect("a reminder of the hero alone", reminder_in("is ready for battle"), -1)
