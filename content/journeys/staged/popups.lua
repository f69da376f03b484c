-- situation: camp
-- The server is gone for good, and the player is told so; a click on the button brings him home when it is back. Then
-- the server has something to say, and the player closes it.
announce_bad_line()
wait_for_map()
tell("home")
local x = -12
local function move()
    x = -25 - x
    command("move", 2, { x = x, y = 12 })
end
for _ = 1, 40 do -- the first ones may still reach the server
    move()
    rest(0.5)
    if sees("UIFormPopup") then break end
end
wait_for_object("UIFormPopup")
rest(0.3)
picture("connection_lost")
expect("title", text_of("UIFormPopup/#Title"), "Network Error")
tell("lost")
wait_until("the server's answer", function()
    if sees("UIFormPopup") then -- once more, while the server is not there yet
        rest(1)
        tap("UIFormPopup/#Bottom")
        wait_until("the end of the popup", function() return not sees("UIFormPopup") end)
    end
    return is_home() and is_sent()
end, 600)

popups('[{ "localized": true, "title": "Hello", "description": "The server has something to say.", ' ..
       '"buttons": [{ "text": "OK" }] }]')
move()
wait_until("what it says", function() return text_of("UIFormPopup/#Title") == "Hello" end)
picture("server_popup")
tap("UIFormPopup/#Close")
wait_until("the end of the popup", function() return not sees("UIFormPopup") end)
