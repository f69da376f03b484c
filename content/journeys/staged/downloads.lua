-- situation: camp
-- The first start on a slow line: the loading screen counts the assets, and the base finds its buildings among them.
faults('{"Slow": 400000}')
local first, last, all
wait_until("the end of the download", function()
    local done, total = text_of("Loading"):match("^([%d.]+)mb/([%d.]+)mb$")
    if not done then return first ~= nil end
    if tonumber(done) < (last or 0) then error("the download goes back from " .. last .. " to " .. done, 0) end
    first, last, all = first or done, tonumber(done), tonumber(total)
    if last > all / 2 then picture("half") end
end, 60)
expect("the download's begin", first, "0.00")
expect("that most of it was counted", last > all / 2, true)
wait_for_map()
expect("the uranium mine", has_template("MapObjects/30101.1"), true)
expect("the icon of minerals", has_icon("ui_icon_minerals_small"), true)
expect("an unknown building", has_template("MapObjects/77777.1"), false)
