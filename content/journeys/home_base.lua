-- situation: outpost
-- The player moves a tower, clears an obstacle, and buys walls in the shop.
local function shop(category, name)
    tap("UIFormShopButton/Button")
    settled_picture("shop")
    tap("UIFormShop/#" .. category)
    settled_picture(category)
    tap("UIFormShop/#Root")
    settled_picture(name)
end
wait_for_map()
settle(90)
settled_picture("hud")

local tower = object_of(10100)
tap_object(tower)
settled_picture("selected")
tap("10100_move")
settle()
tap_cell(10, 10)
settled_picture("moving")
tap("10100_accept")
settle()
expect("the tower", world("map", tower, "x"), 10)

local rock = object_of(91100)
tap_object(rock)
settled_picture("obstacle")
tap("91100_gather")
settled_picture("clearing")
pass(30)
settle()
expect("the obstacle", world("map", rock, "code"), 0)

local walls = world("user", "buildings", 20100)
shop("Defences", "wall")
for _ = 1, 3 do
    tap("20100_accept")
    settle()
end
settled_picture("walls")
for id = new_id() - 3, new_id() - 1 do
    local place = place_of_cell(world("map", id, "x"), world("map", id, "y"))
    expect("what he sees where his wall stands", object_at(place.x, place.y), id)
end
tap_cell(0, 0)
settle()
tap("20100_accept")
expect_soon("why he can't build it over his centre", function() return texts_of("UIFormMessages") end,
            "|You cannot build here")
tap_cell(2, -1) -- Buildings stand around the next place of that row.
settle()
tap("20100_accept")
settle()
expect("whether the next wall has no place", is_grey("20100_accept"), false)
tap("20100_refuse")
expect("the walls", world("user", "buildings", 20100), walls + 4)
wait_until_sent()
