-- situation: camp
-- An adviser explains a task, and an arrow leads to what it asks for.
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
wait_until_sent()
