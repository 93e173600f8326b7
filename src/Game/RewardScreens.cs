namespace Varno.Game;

/// <summary>What the player is given and congratulated on.</summary>
public static class RewardScreens
{
    public static readonly ScreenId<IRewardScreen> Rewards = new("UI_RewardPopup");
    public static readonly ScreenId<IThemedRewardScreen> ThemedRewards = new("UI_NewRewardPopup");
    public static readonly ScreenId<IPresentsScreen> Presents = new("UI_LoginBonusLoop");
    public static readonly ScreenId<ILevelUpScreen> LevelUp = new("UI_lvup");
    public static readonly ScreenId<IPowerUpScreen> PowerUp = new("UI_powerup") { IsNote = true };

    /// <summary>Shows what the player has just been given, if it is anything.</summary>
    /// <param name="delay">Seconds before the first thing comes.</param>
    public static void Show(List<NetRewardInfo>? rewards, float delay = 0, Callback? closed = null)
    {
        if (rewards is { Count: > 0 }) UI.Open(Rewards, popup => popup.Setup(rewards, delay), closed: closed);
    }

    /// <summary>The same, and then the level that has come with it.</summary>
    public static void ShowWithLevel(List<NetRewardInfo> rewards, float delay = 0) => Show(rewards, delay, () => VarnoGameManager.Instance.DisplayLvPerform(null));
}

/// <summary>Shows what the player has just been given.</summary>
public interface IRewardScreen
{
    void Setup(List<NetRewardInfo> p_listNetGachaRewardInfo, float delayTime);
    /// <summary>The same for what a kiln gave; with a ceiling it wasn't luck.</summary>
    void Setup(NetRewardsEntity p_rewardsEntity, bool p_isCeiling);
    void ChangeTitle(string title);
}

/// <summary>How well something went, told by the colour of its rewards.</summary>
public enum PopupTheme { GoldenWithGlow = 0, Purple = 1, Blue = 2 }

/// <summary>The same as <see cref="IRewardScreen"/>, in a colour of its own.</summary>
public interface IThemedRewardScreen
{
    void Setup(List<NetRewardInfo> p_listNetGachaRewardInfo, float delayTime, PopupTheme theme);
    void Setup(NetRewardsEntity p_rewardsEntity, bool p_isCeiling, PopupTheme theme);
    void ChangeTitle(string title);
}

/// <summary>Shows the presents of the week, also to whoever has had today's.</summary>
public interface IPresentsScreen { void ShowWeek(); }

/// <summary>Shows that the player has reached a new level.</summary>
public interface ILevelUpScreen { void Play(); }

/// <summary>Shows that the battle power has risen.</summary>
public interface IPowerUpScreen { void Play(int power, int rise); }
