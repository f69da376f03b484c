-- situation: outpost
-- The player collects, boosts a mine, cancels its upgrade, and upgrades his command center; he is shown what is new.
wait_for_map()
pass(120)
settle(90)
local mine, uranium = object_of(30100), world("user", "resources", "uranium")
settled_picture("bubbles")
tap_object(mine)
settle()
expect("more uranium", world("user", "resources", "uranium") > uranium, true)
command("boost", mine, {})

local code = world("map", mine, "code")
command("upgrade", mine, {})
settle(10)
command("cancel", mine, {})
expect("the mine", world("map", mine, "code"), code)

local center = object_of(40100)
command("upgrade", center, {})
finish(center)
settled_picture("finished")
wait_for_object("UIFormOpenObjectEffect/#Next")
settled_picture("revealed")
while sees("UIFormOpenObjectEffect") do
    tap("UIFormOpenObjectEffect/#Next")
    settle(60)
end
wait_until_sent()
