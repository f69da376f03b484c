-- situation: outpost
-- The player arranges his base with one finger: he holds a tower and drags it away, and turns a row of walls.
-- What still hovers over free ground stays there when he goes on to the shop, but not when he goes back.
wait_for_base()
local function place(id) return world("map", id, "x") .. " " .. world("map", id, "y") end
local function go_to_shop()
    tap("UIFormShopButton/Button")
    wait_for_object("UIFormShop")
    settle()
    go_back()
    wait_until_closed("UIFormShop")
    settle()
end

local tower = object_of(10100)
look_at_cell(world("map", tower, "x"), world("map", tower, "y") + 4)
settle()
local from = place_of_object(tower)
hold(from.x, from.y)
settled_picture("held")
local held, free = place_of_object(tower), place_of_cell(2, 14)
drag(held.x, held.y, free.x, free.y)
settled_picture("dragged")
local former = place(tower)
go_back()
settle()
expect("the tower after the way back", place(tower), former)
hold(from.x, from.y)
settle()
drag(held.x, held.y, free.x, free.y)
settle()
go_to_shop()
settled_picture("put_down")
expect("whether the tower has moved", place(tower) ~= former, true)

local wall = object_of(20100)
former = place(wall)
take_action(20100, "select_row", wall)
settled_picture("row")
tap("walls_rotate_row")
settled_picture("turned")
for _, x in ipairs({ -13, -15, -17, -11 }) do -- A stone may have come to lie there.
    tap_cell(x, 4)
    settle()
    if not is_grey("walls_accept") then break end
end
settled_picture("moved_row")
go_to_shop()
settled_picture("row_down")
expect("whether the wall has moved", place(wall) ~= former, true)
wait_until_sent()
