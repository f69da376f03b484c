-- situation: camp
-- Each change of the language loads its texts and begins a new session.
wait_for_map()
for _, locale in ipairs({ "ru", "ar", "en" }) do
    speak(locale)
    expect("the language", language(), locale)
end
