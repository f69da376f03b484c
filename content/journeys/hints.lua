-- situation: outpost
-- What is explained on the way, and the windows over it: hints and where they lead, the back key, words of the server.
local function close(form)
    tap(form .. "/#Close")
    wait_until_closed(form)
end

wait_for_base()
settle(90)
for _, counter in ipairs({ "Minerals", "Uranium", "DeduvasGroup", "DronesGroup" }) do
    tap("UIFormResources/#" .. counter)
    look("UIFormPopup", "hint_" .. counter)
    close("UIFormPopup")
end
tap("UIFormResources/#Minerals")
wait_for_object("UIFormPopup")
settle()
tap("UIFormPopup/#Bottom")
look("UIFormShop", "hint_leads_to_shop")
go_back()
wait_until_closed("UIFormShop")

-- Popups lie on each other, and the player's answer to one ends them all.
popups('[{ "popup_type": "warning", "localized": true, "title": "Maintenance", "description": "The server rests soon.", ' ..
       '"warning_param": { "total_time": 90, "current_time": 30 }, "buttons": [{ "text": "OK" }] }]')
command("move", object_of(10100), { x = 10, y = 10 })
look("UIFormPopupWarning", "warning")
tap("UIFormPopupWarning/#Bottom")
wait_until_closed("UIFormPopupWarning")

-- Fame is celebrated when the base is next entered.
popups('[{ "popup_type": "effect_fame", "localized": true, "title": "Fame", "fame": { "Old": 300, "New": 345 }, ' ..
       '"buttons": [{ "text": "Great" }] }]')
command("move", object_of(10100), { x = 12, y = 10 })
wait_until_sent()
fly_out()
fly_home()
look("ShowFameEffect", "fame")
tap("ShowFameEffect/#Take")
wait_until_closed("ShowFameEffect")
wait_until_sent()
