-- situation: settled
-- A finger takes the building that it covers, and a double tap is one tap.
wait_for_map()
pass(3)
settle()
local function chosen() return sees("UIFormSelectedObject") and text_of("UIFormSelectedObject/#SelectedObjectInfo") or "" end

local dome = place_of_object(object_of(70100))
dome.y = dome.y + 20 -- The ground behind it belongs to others.
for _ = 1, busy_seed() == 0 and 1 or 3 do -- What comes at that moment takes the tap.
    clear_view()
    tap_at(dome.x, dome.y)
    tap_at(dome.x, dome.y)
    pass(1)
    settle()
    clear_view()
    if chosen() ~= "" then break end
end
expect("what he has touched", chosen():find("^Laboratory") ~= nil, true)
tap_spot(dome.x, dome.y)
pass(1)
settle()
expect("what is left after one more tap", chosen(), "")

-- Deduvas that he gets now fly once his finger has gone, and take nothing from it. In a busy world others may fly then.
if busy_seed() == 0 then
    local button = touch_of("UIFormShopButton/#Button")
    expect("what is in the button's way", button.hindrance, "")
    press_at(button.x, button.y)
    coroutine.yield()
    expect("what refuses the deduvas", run_command("change_fortune", 0, { rich = 1 }), "")
    settle(45)
    release_at(button.x, button.y)
    wait_until("the shop", function() return sees("UIFormShop") end, 5)
    wait_for_object("DeduvaReceivedEffect")
end
