-- situation: settled
-- Micro passes run: one all week, another at its end. The player takes a reward, opens the paid line and finishes a
-- stage.
local function see(name) rest(0.5) picture(name) end
local form = "UIFormMicroPass/"
local function pass(key) return world("micro_passes", "1", key) end
wait_for_map()
wait_for_object("UIFormMicroPassButton/#Button")
rest(1.5)
see("home")
tap("UIFormMicroPassButton/#Button")
wait_for_object(form .. "#reward_1")
see("passes")
tap(form .. "#1")
wait_until("the bounty hunt is shown", function() return sees(form .. "#Fill") end)
see("hunt")

tap(form .. "#reward_1/#Free")
wait_until("the first reward is taken", function() return pass("claimed_free") == 1 end)
see("claimed")
tap(form .. "#Unlock")
wait_until("the paid line is open", function() return pass("paid_line_bought") == 1 end)
see("paid_line")

local bounty = world("user", "resources", "bounty")
tap(form .. "#Fill")
wait_for_object("UIFormMessageBox/#Yes")
see("question")
tap("UIFormMessageBox/#Yes")
wait_until("the stage is full", function() return world("user", "resources", "bounty") > bounty end)
see("filling")
rest(3)
see("filled")
tap(form .. "#Close")
wait_until("the window is closed", function() return not sees("UIFormMicroPass") end)
see("done")
wait_until_sent()
