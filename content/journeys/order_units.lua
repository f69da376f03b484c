-- situation: outpost
-- Units are ordered at a factory, cancelled, hurried and explained.
wait_for_map()
wait_until("the tool of the base", has_root_tool)
pass(3)
local factory = object_of(50100)
local function has(resource) return world("user", "resources", resource) end
local function line() return world("map", factory, "line") end

take_action(factory, "order")
wait_for_object("UIFormOrderUnits")
rest(0.5)
picture("factory")
