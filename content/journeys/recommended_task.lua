-- situation: camp
-- An adviser explains a task, and an arrow leads to what it asks for. It is also what the player sees when he has
-- collected the reward of another one, which stands further down.
-- cannot bear work: it would end other tasks, and their rewards show first
-- cannot bear levels: they would, too
wait_for_base()
check_quests()
recommend(301)
wait_for_object("UIFormDialogs/#message")
wait_frames(60)
picture("recommended")
go_on_with_story()
local function arrow_is_there() return sees("UIFormCursorMarker") end
wait_until("the arrow", arrow_is_there, 20)
wait_frames(60)
picture("recommended_arrow")
tap_object(object_of(30300)) -- What happens meanwhile, such as work that ends, leaves it there.
settle()
expect("whether the arrow still leads him", arrow_is_there(), true)
tap("UIFormShopButton/#Button")
wait_for_object("UIFormShop")
settle()
go_back()

receive("minerals 5000")
for _, x in ipairs({ 8, 11 }) do finish(build(10101, x, 8)) end
check_quests()
settle()
local window = "UIFormQuestControlManager"
tap("UIFormTasksButton/#Button")
settle(90)
tap(window .. "/#ClaimButton")
expect_soon("what hides the next task", function() return hindrance(window .. "/#quest_301/#WayButton") end, "")
wait_until_sent()
