namespace Varno.Game.Guild;

/// <summary>The guild's siege.</summary>
public sealed class CrusadeSystem : Singleton<CrusadeSystem>
{
    /// <summary>Raised once, after the next answer.</summary>
    public event Action? OnRetrieveCrusadeInfoOnceEvent;
    /// <summary>The player has bought another try.</summary>
    public event Action<NetChargeInfo?>? OnAddChallengeCountEvent;

    /// <summary>What the player has done in it; none until the server has told.</summary>
    public NetCrusadePlayerInfo? PlayerInfoCache { get; set; }

    /// <summary>Whether a siege is on.</summary>
    public bool HasEvent { get; private set; }

    /// <summary>The passive skill that it lends to all who take part; 0 for none.</summary>
    public int PassiveSkillID { get; set; }

    public bool CheckInEventTime() => Later.Call<bool>();

    public void AddChallengeCount()
    {
        Later.Call();
        OnAddChallengeCountEvent?.Invoke(null);
    }

    public void RetrieveCrusadeInfo()
    {
        Later.Call();
        Action? once = OnRetrieveCrusadeInfoOnceEvent;
        OnRetrieveCrusadeInfoOnceEvent = null;
        once?.Invoke();
    }
}
