-- situation: outpost
-- Worlds come late, twice or after a newer one. The last wish counts, and no order is lost.
announce_bad_line()
wait_for_map()
local round = 0
local function order()
    round = round + 1
    command("save_val_to_model", 0, { obj = "journey", name = "round", val = round })
end
local function expect_home(after)
    wait_for_map()
    wait_until_sent()
    expect("after " .. after, state() .. " " .. world("client_values", "journey", "round"), "Builder " .. round)
end

faults('{"Late": 1}')
order()
restart()
expect_home("an order with a late answer")
faults('{"Late": 1}')
command("visit", 0, { visit_name = "Kestrel" })
restart()
order()
rest(4) -- The visited base would come now.
expect_home("a visit that was given up")
faults('{"Late": 1}')
begin_restart()
rest(1)
faults('{"Twice": 2}')
restart()
order()
rest(3)
expect_home("two worlds, of which the older one was late")
