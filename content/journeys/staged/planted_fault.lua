-- situation: camp
-- cannot bear anything: a form is looked at once, soon after it has opened, and the faults must be in it by then
-- This journey must fail: it commits every fault that journeys look for, and scripts/stories.py reads what it is told.
wait_for_map()
forget_known_lacks()
plant_lacks("planted_thing")
command("add_micro_pass_points_test", 0, { resourceCount = -9 }) -- A tester may owe points.
wait_until_sent()

local function show(title, description)
    popups('[{ "localized": true, "title": "' .. title .. '", "description": "' .. description ..
        '", "buttons": [{ "text": "Good" }] }]')
    command("move", 2, { x = world("map", 2, "x") + 1, y = 12 }) -- The popup comes with the answer.
    wait_for_object("UIFormPopup")
end
local function try_tap(name) tell(select(2, pcall(tap, name, 0.2)) or "") end

show("planted_key", "Planted {0}")
pass(1)
try_tap("UIFormPopup/#Message")
plant_switched_off("UIFormPopup/#Bottom")
try_tap("UIFormPopup/#Bottom")
plant_lid("UIFormPopup")
try_tap("UIFormPopup/#Close")
tap_at(place_of("UIFormPopup/#Close").x, place_of("UIFormPopup/#Close").y)
wait_until("the end of the popup", function() return not sees("UIFormPopup") end)

show(("Planted and far too long. "):rep(30), "Hello")
plant_far_away("UIFormPopup/#Close")
pass(1)
try_tap("UIFormPopup/#Close")
plant_clear("UIFormPopup/#Bottom")
try_tap("UIFormPopup/#Bottom")

pretend("user", "resources", "uranium", 9999)
command("order", 6, { unit_class_id = 100 })
wait_until("the true world", function() return is_home() and world("user", "resources", "uranium") == 750 end)
