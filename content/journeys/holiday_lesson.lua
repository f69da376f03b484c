-- situation: holiday
-- The engineer leads a player to his first holiday tree only once, although a tap elsewhere ends the lesson.
wait_for_base()
pretend("client_values", "tutorial", "lesson", 6) -- He has gone through those of the start,
pretend("client_values", "tutorial", "tasks", 1) -- and knows where his tasks are.
local function visit_shop()
    tap("UIFormShopButton/#Button")
    wait_for_object("UIFormShop")
    settle()
    go_back()
    settle(90)
end
visit_shop()
wait_until("the engineer", story_waits, 10)
go_on_with_story()
wait_for_object("UIFormCursorMarker/#Arrow")
settle(60)
tap_spot(700, 450)
for _ = 1, 3 do visit_shop() end
expect("whether he speaks of it again", story_waits(), false)
