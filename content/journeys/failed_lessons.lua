-- situation: camp
-- A lesson that the player does not follow, or that has a fault, gives the game back to him.
wait_for_base()
local function arrow_is_there() return sees("UIFormCursorMarker") end
local function teach_step(more)
    local step = { Arrow = { Target = "obj." .. object_of(40100), LockedOnCompleted = true }, TimeLimit = 2 }
    for key, value in pairs(more) do step[key] = value end
    teach({ Id = "failing", Steps = { step } })
end
local function goes_on()
    wait_until("the arrow goes", function() return not arrow_is_there() end, 10)
    settle()
    tap("UIFormShopButton/#Button")
    wait_for_object("UIFormShop")
    settle()
    go_back()
    settle()
end
teach_step({})
wait_until("the arrow", arrow_is_there, 10)
goes_on()
announce("a tutorial's target lacks a number")
teach_step({ CameraFocus = { Target = "obj.x" } })
pass(1)
goes_on()
