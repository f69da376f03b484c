-- situation: outpost
-- What is new shows over the base just when the player taps there. His tap counts, and he sees the news when he is
-- back.
-- cannot bear anything: it taps in the frame in which the news comes
wait_for_map()
local center = object_of(40100)
command("upgrade", center, {})
finish(center)
set_frame_rate(120)
local build = place_of("UIFormShopButton/Button")
wait_until("something new comes", function() return sees("UIFormOpenObjectEffect") end, 60)
tap_at(build.x, build.y)
wait_for_object("UIFormShop")
wait_until_closed("UIFormOpenObjectEffect")
set_frame_rate(30)
tap("UIFormShop/#Close")
close_effects()
wait_until_sent()
