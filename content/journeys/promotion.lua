-- situation: camp
-- The server promotes something for a minute. The player waits until its time is up, and closes it.
wait_for_map()
popups('[{ "popup_type": "promo", "localized": true, "title": "Special offer", "name": "A rare chance", ' ..
       '"description": "Minerals are worth more today.", "time": "' .. math.floor(now() + 60) .. '", ' ..
       '"promo": { "text": "Minerals", "value": "+50%", "product_type": 1 }, "buttons": [{ "text": "OK" }] }]')
command("move", 2, { x = -12, y = 12 })
wait_for_object("UIFormPromoPopUp", 20)
settled_picture("promotion")
local time = "UIFormPromoPopUp/#Left"
expect("a time is shown", text_of(time) ~= "", true)
pass(60)
wait_until("the end of its time", function() return text_of(time) == "" end, 30)
tap("UIFormPromoPopUp/#Close")
wait_until("the end of the promotion", function() return not sees("UIFormPromoPopUp") end)
wait_until_sent()
