-- situation: veteran
-- The small commands of the base, on which the client and the server must agree.
wait_for_map()
settle(60)
local function order(name, class)
    local id = object_of(class)
    command(name, id, {})
    settle(10)
    return id
end
expect("the direction", world("map", order("rotate", 10900), "direction"), 45)
expect("the mode", world("map", order("switch", 10700), "multitarget"), 1)

local flag = build(95201, 18, 18)
settle(10)
command("sell", flag, {})
expect("the flag", world("map", flag, "code"), 0)

local function obstacles() return world("user", "buildings", 91100) end
wait_for_pictures()
local before, rock = obstacles(), new_id()
command("build_obst", rock, { code = 91101, x = 18, y = 18 })
expect("obstacles with the one that has grown", obstacles(), before + 1)
command("gather", rock, {})
finish(rock)
local grown = math.max(0, new_id() - rock - 1) -- An id after the rock's belongs to what has grown meanwhile.
expect("obstacles without it", obstacles(), before + grown)
wait_until_sent()
