-- situation: outpost
-- An option is kept, a name that is taken is refused and a new one counts, and the right word leads to the question
-- whether the account shall go.
wait_for_base()
command("add_favourite_squad", 0, { squad_id = 2 })
local function open_settings()
    tap("UIFormSettingsButton/Button")
    settle()
end
local spice = world("user", "resources", "spice")
open_settings()
for _, next in ipairs({ "Disconnect", "Sign in with Google" }) do
    tap("UIFormSettings/#Google")
    expect_soon("what its button does next", function() return text_of("UIFormSettings/#Google/#Text") end, next)
end
tap("UIFormSettings/#OptionsTab")
settle()
tap("UIFormSettings/#Army/Yes")
tap("UIFormSettings/#SquadsTab")
wait_for_object("UIFormSettings/#SquadName")
settled_picture("favorites")
tap("UIFormSettings/#SettingsTab")
for _, page in ipairs({ { "Sounds", "UIFormSoundSettings" }, { "Graphics", "UIFormGraphicSettingsWithContent" },
                        { "Language", "UIFormLanguageSelect" }, { "Community", "UIFormSocial" } }) do
    settle()
    tap("UIFormSettings/#" .. page[1])
    settled_picture(page[1])
    tap(page[2] .. "/#Close")
end

settle()
tap("UIFormSettings/#Rename")
settle()
local function agree()
    tap("UIFormLoginInput/#OkButton")
    settle()
    tap("UIFormMessageBox/#Yes")
    wait_for_object("UIFormLoginInput/#GoButton")
    settle()
end
announce("fli_error_login_already_exists")
announce("onnect") -- The new session may end a connection that is still being made.
type_text("brannoc") -- as a player of the computer is called
agree()
go_back() -- to the name that he has typed
settle()
expect("the name that is taken", texts_of("UIFormLoginInput/#InputBox"), "|brannoc")
expect("spice after a refusal", world("user", "resources", "spice"), spice)
for _ = 1, 3 do -- from the line, its window and the settings
    go_back()
    settle()
end
expect_soon("deduvas that the base shows", function() return text_of("UIFormResources/#DeduvasGroup/Amount/Value") end,
            tostring(spice))
open_settings()
tap("UIFormSettings/#Rename")
settle()
tap("UIFormLoginInput/#RandomNameButton")
settle(60)
agree()
tap("UIFormLoginInput/#GoButton")
wait_for_home()
wait_for_base()
expect("the price", world("user", "resources", "spice"), spice - constant("rename_cost"))

open_settings()
expect("his name", text_of("UIFormSettings/#Name"), "Comet")

-- A wrong coupon stays there to be mended.
announce("fsc_tstore_failed")
tap("UIFormSettings/#Coupon")
settle()
type_text("WRONG")
tap("UIFormMessageInputYesNo/#ApplyButton")
wait_for_object("UIFormMessages/=This coupon is not valid")
settle()
expect("the coupon that he has typed", texts_of("UIFormMessageInputYesNo/#Input"), "|WRONG")
for _ = 1, 2 do -- from the line and its window
    go_back()
    settle()
end
tap("UIFormSettings/#Delete")
settle()
tap("UIFormMessageInputYesNo/#Input")
type_text("ACCEPT")
tap("UIFormMessageInputYesNo/#ApplyButton")
settled_picture("really")
tap("UIFormMessageBox/#No")
settle()
tap("UIFormSettings/#Close")
wait_until_sent()
