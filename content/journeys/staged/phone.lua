-- situation: outpost
-- On a phone a login fails once and then succeeds, a device that is short of memory gets the graphics offered, the player
-- rates the game, and a popup leads to the store's update.
announce("on this machine") -- what only a phone has
announce("Facebook")
wait_for_base()

local google = "UIFormSettings/#Google"
local function open_settings()
    tap("UIFormSettingsButton/Button")
    settle()
end
local function close_settings()
    tap("UIFormSettings/#Close")
    wait_until_closed("UIFormSettings")
end
open_settings()
tap(google)
close_settings()
wait_for_object("UIFormSocialConnect") -- It waits until nothing covers the base.
settled_picture("login_failed")
let_in_player("gp-1", "Nemo")
tap("UIFormSocialConnect/#YesButton")
wait_until_closed("UIFormSocialConnect")
open_settings()
expect("the button of a connected account", text_of(google .. "/#Text"), "Disconnect")
settled_picture("connected")
tap(google)
expect_soon("the button afterwards", function() return text_of(google .. "/#Text") end, "Sign in with Google")
close_settings()

run_out_of_memory()
tap("UIFormInboxButton/#Button")
wait_for_object("UIFormMVVMInbox")
settled_picture("short_of_memory")
tap("UIFormMVVMInbox/#OptionalButton")
wait_for_object("UIFormGraphicSettings")
settled_picture("graphics")
tap("UIFormGraphicSettings/#Close")
wait_until_closed("UIFormGraphicSettings")

ask_for_review()
wait_for_object("UIFormZOFeedback")
settled_picture("rating")
local first, middle = place_of("UIFormZOFeedback/#Stars"), place_of("UIFormZOFeedback/#Row")
tap_at(2 * middle.x - first.x, first.y)
settled_picture("five_stars")
tap("UIFormZOFeedback/#RateMeButton")
wait_until_closed("UIFormZOFeedback")

announce("pdate") -- There is no store.
popups('[{ "localized": true, "title": "A new version", "description": "Get it in the store.", ' ..
       '"buttons": [{ "text": "Update", "meta_type": "open_store_for_update" }] }]')
command("collect", object_of(30300), {})
wait_for_object("UIFormPopup")
settled_picture("update")
tap("UIFormPopup/#Bottom")
wait_until_closed("UIFormPopup")
