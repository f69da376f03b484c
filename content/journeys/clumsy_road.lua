-- situation: camp
-- After the tutorial, a commander who refuses what he is led to, and closes the game on every way, comes to each task again.
-- cannot bear work: it would do the tasks to which he is led
wait_for_base()
check_quests()
local function advised()
    tap("UIFormRecommendAchButton/#Button", 30)
    wait_for_object("UIFormDialogs/#message")
    settle()
    go_on_with_story()
    settle()
end
local function presses(target)
    wait_for_object(target)
    settle()
    tap(target)
end
local function finds_the_reactor()
    advised()
    presses("UIFormShopButton/Button")
    presses("UIFormShop/#Resources")
    presses("UIFormShop/#30100/#Price")
    wait_for_object("30100_accept")
end
finds_the_reactor()
tap("30100_refuse")
finds_the_reactor()
restart()
finds_the_reactor()
tap("30100_accept")
wait_until("the first task", function() return world("quests", "301", "status") == 2 end, 30)
restart()

local function claims_and_asks(task) -- for the way to the next one
    presses("UIFormTasksButton/#Button")
    if world("quests", task, "reward") == 0 then presses("UIFormQuestControlManager/#ClaimButton") end
    presses("UIFormQuestControlManager/#WayButton")
    wait_for_object("UIFormDialogs/#message")
    settle()
end
claims_and_asks("301")
restart()
claims_and_asks("301")
go_on_with_story()
wait_for_object("UIFormCursorMarker")
expect("what was paid for the first task", world("quests", "301", "reward"), 1)
expect("the second task", world("quests", "302", "status"), 1)
wait_until_sent()
