-- situation: settled
-- The freighter brings what his asteroid has mined, and he empties the port: by the bubble above it, and by its button.
wait_for_base()
local port = object_of(31300)
local function load() return world("map", port, "current_res") end
local function empty_it(by)
    pass(600)
    wait_until("a load", function() return load() > 0 end)
    local brought, minerals = load(), has("minerals")
    by()
    expect_soon("what is left in the port", load, 0)
    expect("whether it is in his storages", has("minerals") >= minerals + brought, true)
end

look_at_cell(world("map", port, "x"), world("map", port, "y"))
empty_it(function()
    settled_picture("loaded")
    tap_object_for("31300_collect", port)
end)
settle()
empty_it(function() tap("31300_collect") end)
settled_picture("emptied")
wait_until_sent()
