-- situation: camp
-- An adviser explains a task, and an arrow leads to what it asks for.
wait_for_base()
check_quests()
for _ = 1, 5 do -- The arrow goes with the next change of the world, and the adviser is asked again.
    recommend(301)
    wait_for_object("UIFormDialogs/#message")
    wait_frames(60)
    picture("recommended")
    go_on_with_story()
    local is_late = deadline(4)
    while not sees("UIFormCursorMarker") and not is_late() do coroutine.yield() end
    if sees("UIFormCursorMarker") then break end
end
wait_until("the arrow", function() return sees("UIFormCursorMarker") end, 20)
wait_frames(60)
picture("recommended_arrow")
tap("UIFormShopButton/#Button")
wait_for_object("UIFormShop")
wait_until_sent()
