namespace Varno.Game.Events;

/// <summary>The pages of events and challenges.</summary>
public static class EventScreens
{
    public static readonly ScreenId<IRematchScreen> Rematch = new("UI_BossChallenge");
    /// <summary>Shows a boss before the fight.</summary>
    public static readonly ScreenId<IBossScreen> Boss = new("UI_BossStand");
    public static readonly ScreenId<IWalkingHillScreen> WalkingHill = new("UI_WORLDBOSSEVENT");
    public static readonly ScreenId<IRankedEventScreen> ThreeFronts = new("UI_TotalWar");
    public static readonly ScreenId LabGame = new("UI_Minigame01");
    public static readonly ScreenId<IEventRewardScreen> Rewards = new("UI_EventReward");
}

/// <summary>Rematch, the Hot Stairs and the Candle Run.</summary>
public interface IRematchScreen
{
    int NowPage { set; }
    /// <summary>Shows the page of a boss, and tells whether he takes the player on.</summary>
    bool TurnTo(STAGE_TABLE boss);
    void Setup();
}

public interface IBossScreen
{
    void Setup(string introKey);
    void OnClickCloseBtn();
}

/// <summary>An event page that shows rankings.</summary>
public interface IRankedEventScreen { void Setup(); }

public interface IWalkingHillScreen : IRankedEventScreen
{
    /// <summary>Somebody would be left for another try, who isn't tired.</summary>
    bool CanUseMoreTries { get; }
    void UpdateRBPlayerInfo(NetRBPlayerInfo? player);
}

/// <summary>The rewards of an event, which the Mosaic has too.</summary>
public interface IEventRewardScreen { void DeepRecordSetup(); }
