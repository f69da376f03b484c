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

-- A row of walls goes one cell on. It stays there without "accept", and each wall takes its new cell.
local wall, first = object_of(20100), world("map", object_of(20100), "x")
look_at_cell(0, -7)
settle()
tap_cell(0, -7)
settle()
tap("20100_select_row")
settle()
for _, x in ipairs({ 1, -2 }) do -- A stone may have come to lie at its end.
    local from, to = place_of_cell(0, -7), place_of_cell(x, -7)
    drag(from.x, from.y, to.x, to.y)
    settle()
    if not is_grey("walls_accept") then break end
end
tap("UIFormBaseEditor/#EraseModeButton")
settle(30)
for x = -5, 4 do
    local place = place_of_cell(x, -7)
    expect("whether a wall stands at " .. x, object_at(place.x, place.y) ~= 0, true)
end
look_at_cell(4, 4)
settle()
tap_object(tower)
settled_picture("erased")
tap_object(object_of(30100))
settle()
go_back()
wait_for_object("UIFormMessageBox")
settle()
go_back() -- He has only wondered whether that would save.
wait_until_closed("UIFormMessageBox")
settle()

local function waiting() return count_of("UIFormBaseEditor", "UIEditBaseItemWidget") end
local function nearly_leave()
    tap("UIFormBaseEditor/#Home")
    tap("UIFormMessageBox/#No")
    wait_until_closed("UIFormMessageBox")
    settle()
end
tap("UIEditBaseItemWidget(Clone)")
settle()
tap_cell(8, 10)
settled_picture("placing")
tap("10100_accept")
settle()
nearly_leave() -- The mine hovers by itself, and he has given it no place.
expect("what waits for a place", waiting(), 1)
tap("UIEditBaseItemWidget(Clone)")
settle()
tap_cell(13, 6)
settle()
nearly_leave()
expect("what waits once he has given it one", waiting(), 0)
tap_object(tower)
settle()
tap_cell(10, 10)
settle()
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
expect("whether the row of walls has moved", world("map", wall, "x") ~= first, true)
wait_for_map()
wait_until_sent()
