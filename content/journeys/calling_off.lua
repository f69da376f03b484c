-- situation: outpost
-- He calls off what he has begun, as a rock's clearing or a hero's training: half of the price comes back.
-- cannot bear hurry: it calls work off
-- cannot bear work: it needs builders, and counts what comes back
wait_for_base()
local function wealth() return has("minerals") + has("uranium") + has("gold_ore") end

local function call_off(class, id, begin)
    local before, builders = wealth(), has("builders")
    begin()
    settle(20)
    expect_soon("free builders", function() return has("builders") end, builders - 1)
    local price = before - wealth()
    expect("whether it costs anything", price > 0, true)
    take_action(class, "cancel", id)
    settled_picture("cancel_" .. class)
    tap("UIFormMessageBox/#Yes")
    expect_soon("free builders", function() return has("builders") end, builders)
    expect("what it has cost", before - wealth(), price - price // 2)
    wait_until_sent()
end

local small, rock = object_of(91100), new_id() -- A large one has grown beside it, which takes longer to clear.
command("build_obst", rock, { code = 91103, x = world("map", small, "x") - 4, y = world("map", small, "y") })
call_off(91100, rock, function() take_action(91100, "gather", rock) end)

local pad = object_of(46200)
call_off(46200, pad, function()
    take_action(46200, "upgrade", pad)
    tap("UIFormInfoAndUpgrade/#UpgradeButton")
    wait_until_closed("UIFormInfoAndUpgrade")
end)
