namespace Varno.Game.Heroes;

public static class HeroScreens
{
    public static readonly ScreenId Crew = new("UI_CharacterInfo_Select");
    public static readonly ScreenId Moonstrikes = new("UI_FinalStrikeMain");
}
