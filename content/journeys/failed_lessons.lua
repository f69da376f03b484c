-- situation: outpost
-- A lesson that the player does not follow, or that has a fault, gives the game back to him. One that still waits when he
-- leaves for a battle is not spoken there.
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

command("save_val_to_model", 0, { obj = "tutorial", name = "lesson", val = 6 }) -- A battle has a lesson of its own.
tell_story("duru_avatar", "tutorial_ranks")
settle()
teach({ Id = "waiting", Steps = { { Message = { Avatar = 4, Message = { Key = "tutorial_tree" } } } } })
scan("Kestrel")
wait_for_object("UIFormDialogs/#message")
expect_soon("whether he speaks of the battle", function() -- His words come a moment after his box.
    return text_of("UIFormDialogs/#message"):find("crosshair") ~= nil
end, true)
pass(60)
expect("a battle that waits for who reads slowly", battle_stage(), "ready")
go_on_with_story()
pass(40)
expect("the battle after that", battle_stage(), "running")
