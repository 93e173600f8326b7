namespace Varno.Game.Guild;

/// <summary>The guild's siege.</summary>
public sealed class CrusadeSystem : Singleton<CrusadeSystem>
{
    /// <summary>The player has bought another try.</summary>
    public event Action<NetChargeInfo?>? OnAddChallengeCountEvent;

    /// <summary>What the player has done in it; none until the server has told.</summary>
    public NetCrusadePlayerInfo? PlayerInfoCache { get; set; }

    /// <summary>Whether a siege is on.</summary>
    public bool HasEvent { get; private set; }

    /// <summary>The passive skill that it lends to all who take part; 0 for none.</summary>
    public int PassiveSkillID { get; set; }

    public bool CheckInEventTime() => Later.Call<bool>();

    /// <summary>Buys another try.</summary>
    public void AddChallengeCount() => Net.Send(new CrusadeLimitResetReq(), answer =>
    {
        PlayerInfoCache = answer.CrusadePlayerInfo;
        OnAddChallengeCountEvent?.Invoke(answer.ChargeInfo);
    });

    /// <summary>Asks how the siege stands.</summary>
    public void RetrieveCrusadeInfo(Action answered, Action? failed = null)
    {
        Later.Call();
        failed?.Invoke();
    }

    /// <summary>Opens the siege's screen for members of a guild while a siege is on.</summary>
    public void Open(Callback? closed = null)
    {
        GuildSystem.Instance.ReqCheckGuildState(() =>
        {
            if (GuildSystem.Instance.HasGuild) RetrieveCrusadeInfo(Show, Leave);
            else CommonUIHelper.ShowCommonTipUI("GUILD_BANNER_ERROR", callback: closed);
        }, Leave);

        void Show()
        {
            if (HasEvent) UI.Open(GuildScreens.Siege, closed);
            else Leave();
        }

        void Leave() => closed.CheckTargetToInvoke();
    }
}
