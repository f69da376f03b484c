-- situation: outpost
-- A swipe from the left edge opens the debug menu; a tester walks its sections, searches, opens a screen from there and
-- opens it from the profile, too.
wait_for_base()
-- The first row is the section BATTLE.
local function open_menu()
    drag(20, 300, 220, 300)
    wait_for_object("UIFormDebugPanel/#button")
    settle()
end
local function search(text)
    tap("UIFormDebugPanel/#Search")
    type_text(text)
    settle()
end
open_menu()
settled_picture("debug_root")
tap("UIFormDebugPanel/#button")
settled_picture("debug_battle")
tap("UIFormDebugPanel/#backButton")
settle()
search("inventory")
settled_picture("debug_search")
tap("UIFormDebugPanel/=NewInventory")
wait_for_object("UIFormInventoryV2")

-- The icon of the level in the profile opens it, too.
go_back()
settle()
tap("ViewProfileBtn")
wait_for_object("UIFormUserProfile")
settle()
tap("UIFormUserProfile/#LevelPlate")
wait_for_object("UIFormDebugPanel/#button")
