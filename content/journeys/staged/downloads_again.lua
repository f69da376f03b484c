-- situation: camp
-- Nothing is downloaded twice. The next start is for a small device.
wait_until("the map", function()
    expect("the loading screen", text_of("Loading"):match("mb/"), nil)
    return is_map_loaded()
end)
expect("the uranium mine", has_template("MapObjects/30101.1"), true)
choose_quality("LOW")
