-- situation: veteran
-- Every row of the debug menu is pressed once, but for those that end or stop the game or take minutes.
-- cannot bear anything: each row changes the world in its own way
local skipped = {
    -- The game ends, forgets its player, or goes on as another player or device.
    "Crash hard", "Clear PlayerPrefs", "Fake deep uid", "/PLATFORMS/",
    "/BENCHMARK/Start", "/BENCHMARK/Simulate", "RUN FULL BENCHMARK", "/PREWARM/Write",
    "/PREWARM/Check", "addressables",
    "Attack player:",  -- Without a name it finds anybody.
    "Print squad top", -- It prints into the log of errors.
    "Christmas Mode",  -- There is a tree at the holiday only.
    "Pretend short url", -- The service of short links is at its usual port, and journeys have their own.
    "PopUp Promo" -- It has no text keys.
}
local function is_skipped(name)
    for _, part in ipairs(skipped) do
        if name:find(part, 1, true) then return true end
    end
end

announce("the channel is shut down") -- The game begins anew while it is still connecting.

-- Some rows lead into a battle or to another base, or begin the game anew.
local function return_to_base()
    settle(1)
    wait_until_sent()
    settle(8) -- until the answer takes effect
    if not sees("UIFormPreloader") and is_map_loaded() and battle_stage() == "none" then return end
    wait_until("what the row has begun", function()
        return battle_stage() ~= "none" or is_map_loaded() and not sees("UIFormPreloader")
    end, 60)
    if battle_stage() ~= "none" then go_home() end
    wait_for_base()
    rest(0.3) -- until the connection stands, too
end

-- The squads' members come into the menu while it is open, and move the rows behind them.
local function row_named(name, number)
    for distance = 0, 60 do
        for _, candidate in ipairs({ number + distance, number - distance }) do
            if candidate > 0 and debug_row(candidate) == name then return candidate end
        end
    end
end

announce("onnect") -- A row that begins a new session may end a connection that is still being made.
wait_for_base()
open_debug_menu()
local names, number = {}, 0
while debug_row(#names + 1) ~= "" do names[#names + 1] = debug_row(#names + 1) end
for _, name in ipairs(names) do
    local found = not is_skipped(name) and row_named(name, number + 1)
    number = found or number + 1
    if found then
        tell(name)
        press_debug_row(found)
        if not name:find("ADD UNITS", 1, true) then return_to_base() end -- These are many, and do nothing at home.
        if name:find("/Visit$") then
            restart()
            wait_for_base()
        end
    end
end
