-- situation: camp
-- Units are ordered at a factory, cancelled, waited for and hurried.
wait_for_base()
local factory = take_action(50100, "order")
local function line() return world("map", factory, "line") end
local function made(class) return world("factory_units", factory, class) end
local function card(class) return "UIFormOrderUnits/#" .. class end
look("UIFormOrderUnits", "factory")

local uranium, marines = has("uranium"), made(100)
for _, class in ipairs({ 400, 100, 100 }) do tap(card(class)) end
picture("queue")
wait_until("the order", function() return has("uranium") < uranium end)
wait_until("the units", function() return line() == 0 end, 60)
expect("marines that have left the factory", made(100), marines + 2)

uranium = has("uranium")
local finger = place_of(card(100))
press_at(finger.x, finger.y)
wait_until("three more while the card is held", function() return has("uranium") <= uranium - 3 * 10 end)
release_at(finger.x, finger.y)
wait_until("the units", function() return line() == 0 end, 60)

tap(card(300))
look("UIFormOrderUnits/InfoPopup", "locked")
pass(1)

uranium = has("uranium")
tap(card(400))
tap("UIFormOrderUnits/#minusButton")
wait_until("the cancel", function() return line() == 0 end)
expect("uranium after a cancel", has("uranium"), uranium)

tap(card(100))
tap("UIFormOrderUnits/#FinishNowButton")
wait_for_object("UIFormMessageBox")
go_back() -- He thinks better of it, and the window goes on.
wait_until_closed("UIFormMessageBox")
wait_until("the unit", function() return line() == 0 end, 60)
expect_soon("whether it is still in the window", function() return sees("UIFormOrderUnits/#FinishNowButton") end, false)

local spice = has("spice")
for _ = 1, 2 do tap(card(400)) end
tap("UIFormOrderUnits/#FinishNowButton")
tap("UIFormMessageBox/#Yes")
wait_until("the hurried units", function() return line() == 0 end)
expect("spice after hurrying", has("spice"), spice - 1)
wait_until_sent()
tap("UIFormOrderUnits/#Close")
wait_until_closed("UIFormOrderUnits")
