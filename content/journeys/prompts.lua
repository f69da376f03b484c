-- situation: camp
-- The roads that all screens share: buying what a command lacks, typing a line, and the effects over the whole screen.
local function has(resource) return world("user", "resources", resource) end
local function wait_until_gone(name) wait_until(name .. " has gone", function() return not is_shown(name) end, 10) end

wait_for_map()
wait_until_sent()
for type = 1, 33 do
    local code = type == 9 and "31" or type == 28 and "3111" or "minerals"
    expect("a picture for rewards of type " .. type, has_reward_picture(type, code), true)
end

local center = object_of(40100)
tell(has("minerals") .. " " .. has("uranium") .. " " .. world("user", "limits", "uranium").. " " .. world("user", "limits", "minerals"))
order_upgrade(center)
pass(2)
picture("prompt")
