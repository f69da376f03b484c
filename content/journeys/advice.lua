-- situation: camp
-- While his first tasks wait, the button at the top leads the player to what they ask for, as often as he asks.
wait_for_base()
check_quests()
tap("UIFormTasksButton/#Button") -- The adviser looks again what he can lead to.
tap("UIFormQuestControlManager/#Close")
local function ask()
    tap("UIFormRecommendAchButton/#Button", 20)
    local asked = now()
    wait_for_object("UIFormDialogs/#message")
    expect("whether he answers at once", now() - asked < 60, true)
    go_on_with_story()
    wait_for_object("UIFormCursorMarker")
    rest(0.5)
end
ask()
tap("UIFormShopButton/#Button")
wait_for_object("UIFormShop")
rest(0.5)
tap("UIFormShop/#Resources")
wait_until("the arrow at the reactor", function() return sees("UIFormCursorMarker") and sees("UIFormShop/=Uranium Reactor") end, 20)
rest(1.5)
picture("reactor")

-- He closes the shop in the middle, and asks again.
go_back()
settle()
ask()
