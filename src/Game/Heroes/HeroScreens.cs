namespace Varno.Game.Heroes;

public static class HeroScreens
{
    public static readonly ScreenId Crew = new("UI_CharacterInfo_Select");
    public static readonly ScreenId<IHeroScreen> Hero = new("UI_CharacterInfo_Main");
    public static readonly ScreenId Moonstrikes = new("UI_FinalStrikeMain");
}

/// <summary>The pages about a hero.</summary>
public enum HeroPage { About = 0, Skills = 1, Stars = 2, Looks = 3, Recipe = 4, Cards = 5 }

/// <summary>Tells about a hero and improves it.</summary>
public interface IHeroScreen
{
    void Setup(int heroId, HeroPage page);
    /// <summary>Turns the page of skills to the ones that are always on.</summary>
    void ShowHabits();
}
