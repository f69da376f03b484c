-- situation: veteran
-- A player looks after his base: he turns a tower, sets another one, sells a flag and clears a rock.
wait_for_base()
local function agree()
    tap("UIFormMessageBox/#Yes")
    wait_until_closed("UIFormMessageBox")
end
local tower = take_action(10900, "rotate")
expect_soon("the direction", function() return world("map", tower, "direction") end, 45)
tower = take_action(10700, "switch")
agree()
expect("the mode", world("map", tower, "multitarget"), 1)

local minerals, flag = has("minerals"), take_action(95201, "sell")
agree()
expect("the flag", world("map", flag, "code"), 0)
expect("what it brings", has("minerals") - minerals, 50)

local function obstacles() return world("user", "buildings", 91100) end
wait_for_pictures()
local before, rock = obstacles(), new_id()
command("build_obst", rock, { code = 91101, x = 18, y = 18 }) -- Time brings them.
expect("obstacles with the one that has grown", obstacles(), before + 1)
settle(30)
take_action(91100, "gather", rock)
wait_until("work on the rock", function() return world("map", rock, "state") == 3 end)
finish(rock)
local grown = math.max(0, new_id() - rock - 1) -- An id after the rock's belongs to what has grown meanwhile.
expect("obstacles without it", obstacles(), before + grown)
wait_until_sent()
