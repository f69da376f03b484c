-- situation: outpost
-- Whoever leaves the game is reminded of what his base is busy with, and of the game itself.
wait_for_map()
pass(3)
wait_until_sent()
local tank, laboratory = object_of(30200), object_of(70100)
command("upgrade", laboratory)
finish(laboratory)
pass(3)
command("upgrade_unit", laboratory, { unit_class_id = 100 })
order_upgrade(tank)
wait_until("the upgrade", function() return world("map", tank, "state") == 1 end, 10)
wait_until_sent()

leave()
local left = world("map", tank, "at") - now()
expect("a reminder when the upgrade ends", math.abs(reminder_in("The upgrade of") - left) <= 2, true)
expect("a reminder when the research ends",
    math.abs(reminder_in("has reached level") - (world("map", laboratory, "at") - now())) <= 2, true)
expect("a reminder after a day", math.abs(reminder_in("the base misses you") - 86400) <= 2, true)
local all = reminders()
come_back()
wait_for_map()
leave()
expect("reminders that are planned anew", reminders(), all)
come_back()
wait_for_map()

-- Where the device shows none, the server reminds.
local function server_reminds()
    ask_server("/practice/outside")
    wait_until("what the server has", function() return server_says() ~= "" end)
    return server_says():find("The reactor waits", 1, true) ~= nil
end
remind_by_server("The reactor waits")
wait_until("the server's reminder", server_reminds)
wait_until("the end of the server's reminder", function()
    let_pass(10) -- It forgets what came before the order, and slow frames keep our clock behind its own.
    remind_by_server("")
    wait_until_sent()
    return not server_reminds()
end)
