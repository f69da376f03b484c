-- situation: veteran
-- One building of each class is built, at work and broken, and shows the bubbles of that.
announce("Sprite") -- A laboratory at work has no picture of what it doesn't research.
wait_for_map()
pass(3)
for _, state in ipairs({ 1, 3, 4, 2 }) do
    expect("many classes", put_buildings_in_state(state) > 50, true)
    pass(4)
    picture("buildings_in_state_" .. state)
end
