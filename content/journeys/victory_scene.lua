-- situation: outpost
-- A scene follows the battle for an asteroid, and leads home without the results. Before it he reads what they are.
wait_for_map()
fly_out()
press_on_asteroid(asteroid(500002))
wait_for_battle("ready")
deploy_army(-24)
wait_for_battle("over", 300)
wait_for_object("UIFormMessageBox/=Victory!")
settled_picture("results")
local told = texts_of("UIFormMessageBox")
for _, words in ipairs({ "You got: %d", "Units lost: %d" }) do
    expect("whether \"" .. told .. "\" tells \"" .. words .. "\"", told:find(words) ~= nil, true)
end
tap("UIFormMessageBox/#Yes")
wait_until("a scene", scene_plays, 60)
settle(120)
picture("siege")
settle(60)
picture("ruin")
wait_for_return()
wait_until_sent()
picture("home")
