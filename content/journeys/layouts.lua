-- situation: outpost
-- The player copies his layout, moves a tower in the copy, and makes that the active one.
-- cannot bear cuts: what can't be stored at once is refused, and he would begin again
local function agree() tap("UIFormMessageBox/#Yes") settle() end

open_layouts()
tap("UIFormManageBase/#CopyButton")
tap("UIFormManageBase/#Home2")
agree()
wait_for_object("UIFormManageBase/#EditButton")
settled_picture("copied")
tap("UIFormManageBase/#EditButton")
agree()

local tower = object_of(10100)
local before = world("map", tower, "x")
wait_for_object("UIFormBaseEditor")
settle()

tap("UIFormBaseEditor/#EraseModeButton")
settle(30)
tap_object(tower)
settled_picture("erased")
go_back()
wait_for_object("UIFormMessageBox")
settle()
go_back() -- He has only wondered whether that would save.
wait_until_closed("UIFormMessageBox")
settle()
tap("UIEditBaseItemWidget(Clone)")
settle()
tap_cell(10, 10)
settled_picture("placing")
tap("UIFormBaseEditor/#SaveButton") -- with the tower that still hovers there
rest(1)
restart()
expect("the tower of the live base", world("map", tower, "x"), before)

open_layouts()
tap("UIFormManageBase/#Home2")
settled_picture("saved")
tap("UIFormManageBase/#MakeActiveButton")
agree()
wait_until("the new layout", function() return world("map", tower, "x") == 10 end)
wait_for_map()
wait_until_sent()
