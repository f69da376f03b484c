-- situation: explorer
-- He sees his base on another land, tries that one, and stays there.
local form = "UIFormChangeAsteroid/#"

local function wait_for_lands(button)
    wait_for_object(form .. button, 20)
    pass(1)
    rest(0.5)
end

wait_for_home()
wait_for_map()
take_action(40100, "land_skins")
wait_for_lands("TryDemo")
local button = place_of(form .. "TryDemo")
tap_spot(button.x, button.y + 160)
pass(0.5)
picture("lands")
tap(form .. "Preview")
wait_for_object("UIFormPreviewLandSkin/#BackButton", 20)
pass(2)
picture("preview")
tap("UIFormPreviewLandSkin/#BackButton")

wait_for_lands("TryDemo")
tap(form .. "TryDemo")
wait_for_object("UIFormChangeAsteroidDemoInfo/#Try", 10)
pass(1)
rest(0.5)
picture("trial")
tap("UIFormChangeAsteroidDemoInfo/#Try")
wait_for_lands("SetDemo")
picture("tried")
tap(form .. "SetDemo")
wait_until("the new land", function() return world("user", "asteroid_skin", "frost") == 1 end, 20)
wait_until_sent()
wait_for_map()
pass(2)
picture("frost")
