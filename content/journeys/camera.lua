-- situation: outpost
-- The ground follows a finger, two fingers and the wheel change the distance, and what begins on a form stays there.
wait_for_map()
settle(90)
local function close(what, found, wanted, most)
    if math.abs(found - wanted) > most then expect(what, found, wanted) end
end

local function gap() return place_of_cell(25, 15).x - place_of_cell(15, 25).x end

local center = middle()
local before = place_of_cell(20, 20)
drag(center.x, center.y, center.x + 120, center.y - 60)
pass(2)
close("the ground, across", place_of_cell(20, 20).x, before.x + 120, 8)
close("the ground, up", place_of_cell(20, 20).y, before.y - 60, 8)
picture("dragged")

local wide = gap()
pinch(2)
pass(2)
expect("a closer view after a pinch", gap() > wide * 1.2, true)
picture("close")
scroll(-10)
pass(2)
expect("a wider view after the wheel", gap() < wide * 1.2, true)
picture("far")

for _ = 1, 12 do drag(center.x, center.y, center.x + 300, center.y) end
pass(2)
picture("edge")
look_at_cell(20, 20)

before = place_of_cell(20, 20)
local button = place_of("UIFormShopButton/Button")
drag(button.x, button.y, center.x, center.y)
pass(1)
close("the ground under a finger from a button", place_of_cell(20, 20).x, before.x, 4)

local center_of_base = object_of(40100)
tap_object(center_of_base)
settle()
picture("selected")

resize(1600, 720)
settle()
center = middle()
before = place_of_cell(20, 20)
drag(center.x, center.y, center.x - 150, center.y)
pass(2)
close("the ground in a wider window", place_of_cell(20, 20).x, before.x - 150, 8)
tap_object(object_of(30100))
settle()
picture("resized")
