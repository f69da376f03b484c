-- situation: outpost
-- A swipe from the left edge opens the debug menu; a tester walks its sections, searches, opens a screen from there and
-- opens it from the profile, too.
-- cannot bear chat: it waits for one line of the message feed
-- cannot bear gifts: they tell of themselves there, too
wait_for_base()
-- A message without a picture is announced, too.
use_debug_row("Fake inbox message")
tap("UIFormDebugPanel/#Close")
wait_for_object("UIFormMessages/=bla bla bla")

-- The first row is the section BATTLE.
open_debug_menu()
settled_picture("debug_root")
tap("UIFormDebugPanel/#button")
settled_picture("debug_battle")
tap("UIFormDebugPanel/#backButton")
settle()
search_debug_menu("inventory")
settled_picture("debug_search")
tap("UIFormDebugPanel/=NewInventory")
wait_for_object("UIFormInventoryV2")

-- The icon of the level in the profile opens it, too.
go_back()
settle()
tap("ViewProfileBtn")
wait_for_object("UIFormUserProfile")
settle()
open_debug_menu_by(function() tap("UIFormUserProfile/#LevelPlate") end)
