using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>For players without a guild: joins one, or applies to it.</summary>
public sealed class GuildJoinUI : VarnoUIBase
{
    [Bound] private GuildFinder finder = null!;
    [Bound] private Text _textApplyCount = null!;

    private bool _hasSearched;

    private static GuildSystem Guild => GuildSystem.Instance;

    public override bool IsSerious => true;

    protected override void OnEnabled()
    {
        this.Hear(Guild.OnGetApplyGuildListEvent, OnGetApplyGuildListEvent);
        this.Hear(Guild.OnJoinGuildEvent, OnJoinGuildEvent);
        this.Hear(Guild.OnCancelJoinGuildEvent, OnCancelJoinGuildEvent);
        this.Hear(Guild.OnSearchGuildEvent, OnSearchGuildEvent);
    }

    /// <summary>The player's applications come first, so that every row knows of them.</summary>
    public override void Setup()
    {
        (_EscapeEvent, _hasSearched) = (EscapeEvent.CLOSE_UI, false);
        finder.Setup(Player.GetBattlePower(), Offer, Guild.ReqGetApplyGuildList);
        RefreshApplyCount();
        Guild.ReqGetApplyGuildList();
    }

    /// <summary>Whoever searches again sees what was found first, and the list of applications asks for them, too.</summary>
    private void OnGetApplyGuildListEvent(Code _)
    {
        if (_hasSearched) RefreshApplications();
        else finder.SearchGuild();
        _hasSearched = true;
    }

    private void OnSearchGuildEvent(Code _) => RefreshApplyCount();
    private void RefreshApplyCount() => _textApplyCount.Value = $"{Guild.ApplyGuildListCache.Count}/{VarnoConst.GUILD_APPLY_MAX}";

    private void RefreshApplications()
    {
        if (!Exists(this)) return;
        finder.RefreshRows();
        // Whoever has applied stays with that guild: arrows would begin anew at the first one, and the next stroke might join it.
        if (LedTo is { SceneObject.IsOnInHierarchy: false }) LedTo = LedTo.SceneObject.GetAbove<GuildRow>()?.Way ?? LedTo;
        RefreshApplyCount();
    }

    private static void Offer(GuildRow row, NetGuildInfo guild)
    {
        if (Guild.ApplyGuildListCache.Exists(a => a.GuildInfo.GuildID == guild.GuildID)) row.SetButton(1, "GUILD_TAKE_BACK", () => AskToCancel(guild.GuildID));
        else row.SetButton(0, guild.ApplyType == (int)GuildApplyType.Free ? "GUILD_JOIN" : "GUILD_APPLY", () => Apply(guild));
    }

    private static void Apply(NetGuildInfo guild)
    {
        string? obstacle = guild.ApplyType == (int)GuildApplyType.NotHiring ? "GUILD_TAKES_NOBODY"
            : Guild.ApplyGuildListCache.Count >= VarnoConst.GUILD_APPLY_MAX ? "GUILD_SCAN_CHECK"
            : guild.MemberCount >= GuildTexts.LimitOf(guild.Rank) ? "GUILD_HALL_INVITEFAIL"
            : Player.GetBattlePower() < guild.PowerDemand ? "GUILD_POWER_LACK" : null;
        if (obstacle is not null) CommonUIHelper.ShowCommonTipUI(obstacle);
        else if (guild.ApplyType == (int)GuildApplyType.Free) Guild.ReqJoinGuild(guild.GuildID, Player.GetBattlePower(), "");
        else UI.Open(GuildApplyConfirmUI.Id, letter => letter.Setup(guild));
    }

    private static void AskToCancel(int guildId) => VarnoGameManager.Instance.ShowCommonMsg("GUILD_SCAN_WARNCANCEL", () => Guild.ReqCancelJoinGuild(guildId), null);

    private void OnJoinGuildEvent(Code code)
    {
        switch (code)
        {
            case Code.GUILD_MEMBER_MAX: CommonUIHelper.ShowCommonTipUI("GUILD_HALL_INVITEFAIL"); break;
            case Code.GUILD_LEAVE_COOLING_FAIL: CommonUIHelper.ShowCommonTipUI(Texts.GetStr("GUILD_SETUP_WARN1", VarnoConst.GUILD_INVITE_TIME), false); break;
            case Code.GUILD_JOIN_FREE_ADD_SUCCESS or Code.GUILD_JOIN_APPLY_SUCCESS:
                if (Guild.GuildInfoCache is null) RefreshApplications();
                else OnClickCloseBtn();
                break;
        }
    }

    private void OnCancelJoinGuildEvent(Code code)
    {
        if (code == Code.GUILD_REFUSE_JOIN_APPLY_SUCCESS) RefreshApplications();
    }

    public void OnClickApplyListBtn() => UI.Open(GuildApplyGuildListUI.Id, RefreshApplications);
}
