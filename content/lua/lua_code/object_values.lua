-- Values of what stands on a map or fights. Nothing in this game raises or lowers them.

function zo.getMapObjectConfig(_, question)
    return copy(record(question.configSection, question.code))
end

zo.getHeroConfig = zo.getMapObjectConfig
zo.getZergConfig = zo.getMapObjectConfig
