-- situation: arrival
-- Only his first start flies a commander to his base, though he has skipped his lessons.
local is_flown = false
wait_until("his base", function()
    is_flown = is_flown or scene_plays()
    return sees("UIFormShopButton")
end, 60)
expect("whether he is flown there again", is_flown, false)
