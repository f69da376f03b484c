-- situation: outpost
-- The ground follows a finger; the wheel and two fingers change the distance; the view ends at the rim of the map.
wait_for_map()
settle(90)
local function close(what, found, wanted, most)
    if math.abs(found - wanted) > most then expect(what, found, wanted) end
end

local function gap() return place_of_cell(5, 5).x - place_of_cell(-5, -5).x end

local center = middle()
look_at_cell(0, 0)
rest(0.5)
local before = place_of_cell(0, 0)
drag(center.x, center.y, center.x + 120, center.y - 60)
rest(1)
close("the ground, across", place_of_cell(0, 0).x, before.x + 120, 8)
close("the ground, up", place_of_cell(0, 0).y, before.y - 60, 8)
picture("dragged")

local near = gap()
scroll(-10)
rest(1)
local far = gap()
expect("a wider view after the wheel", far < near * 0.8, true)
picture("far")
pinch(2)
rest(1)
expect("a closer view after a pinch", gap() > far * 1.2, true)
picture("close")

for _ = 1, 12 do drag(center.x, center.y, center.x + 300, center.y) end
rest(1)
picture("edge")
look_at_cell(0, 0)
rest(0.5)

resize(1600, 720)
settle()
center = middle()
before = place_of_cell(0, 0)
drag(center.x, center.y, center.x - 150, center.y)
rest(1)
close("the ground in a wider window", place_of_cell(0, 0).x, before.x - 150, 8)
tap_object(object_of(30100))
settle()
picture("resized")

-- A narrower window has room for fewer of a building's buttons, and the others stand above.
tap_object_for("UIFormSelectedObject/=Lands", object_of(40100))
settle()
resize(1024, 768)
settle()
expect("what lies over the button below", hindrance("UIFormBattleButton/#Button"), "")
