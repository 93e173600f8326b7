using System.Globalization;

namespace Varno.Game.Stages;

/// <summary>Where stages are chosen and begun.</summary>
public static class StageScreens
{
    public static readonly ScreenId<IStoryScreen> Story = new("UI_StoryStageSelect");
    public static readonly ScreenId<IFestivalScreen> Festival = new("UI_EventStage");
    public static readonly ScreenId<IStageScreen> Stage = new("UI_ChallengePopup");
    public static readonly ScreenId<IGoCheckScreen> GoCheck = new("UI_GoCheck");
    public static readonly ScreenId BattleSetting = new("UI_BattleSetting");
    public static readonly ScreenId<IBossIntroScreen> BossIntro = new("UI_BossIntro");
    public static readonly ScreenId<IStageNoiseScreen> Noise = new("UI_StageNoise");
    public static readonly ScreenId<IStageRewardScreen> Reward = new("UI_STAGEREWARD");
}

/// <summary>The map of the story's stages.</summary>
public interface IStoryScreen
{
    int TargetArea { set; }
    int TargetDifficulty { set; }
    int CurrentArea { get; }
    void Setup(bool restoreLastArea);
}

/// <summary>The stages of a festival, opened at one of them; 0 for none.</summary>
public interface IFestivalScreen { void Setup(int mainId); }

/// <summary>Tells about a stage and begins it.</summary>
public interface IStageScreen { void Setup(STAGE_TABLE stage); }

/// <summary>Introduces the boss of a stage.</summary>
public interface IBossIntroScreen { void Setup(int stageId); }

/// <summary>The picture flickers.</summary>
public interface IStageNoiseScreen
{
    /// <summary>For so many seconds; it begins anew if it is there already.</summary>
    void Setup(float seconds);
}

/// <summary>What a stage has brought.</summary>
public interface IStageRewardScreen
{
    /// <summary>The server's answer, none for a stage that it doesn't know; the seconds played, and a bit for each star.</summary>
    void SetStageEndRes(StageEndRes? answer, float seconds, int stars);
}

/// <summary>An event with hours of its own, in seconds since 1970, and those who have fought in it and are tired.</summary>
public sealed record StageOccasion(long Begin, long End, IReadOnlySet<int> UsedHeroes, IReadOnlySet<int> UsedWeapons)
{
    /// <summary>For how many more fights the player has somebody, and weapons for both hands, who aren't tired.</summary>
    public int FightsLeft => Math.Min(Net.dicCharacter.Keys.Count(id => !UsedHeroes.Contains(id)), Net.dicWeapon.Keys.Count(id => !UsedWeapons.Contains(id)) / (Net.playerInfo.netPlayerInfo is { SubWeaponID: > 0 } ? 2 : 1));

    /// <summary>The server tells ids as texts.</summary>
    public static HashSet<int> Ids(IEnumerable<string> texts) => [.. texts.Select(text => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int id) ? id : 0)];
}

/// <summary>The choice before a battle, which waits for its figure.</summary>
public interface IGoCheckScreen
{
    void Setup(STAGE_TABLE stage, StageMode mode);
    /// <summary>How many times the stage's energy goes into it.</summary>
    void SetEPRatio(int ratio);
    /// <summary>The event that the stage belongs to; it is told after the set-up.</summary>
    void SetOccasion(StageOccasion occasion);
    /// <summary>The battle begins elsewhere: the screen only asks who goes, and <paramref name="chosen"/> goes on from there. Whoever turns back hears nothing.</summary>
    /// <param name="isInRoom">He has had space for prizes when he came in.</param>
    void LetChoose(Action chosen, bool isInRoom = false);
    /// <summary>Rooms for two friends open in place of the door.</summary>
    void FriendBattleMode();
}
