using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>A window with the guilds between which and the player a letter is under way.</summary>
public abstract class GuildLetterListUI : VarnoUIBase, IGuildList
{
    [Bound] private LoopScroll _scrollRect = null!;
    [Bound] private GuildCell _scrollCell = null!;
    [Bound] private SceneObject _emptyHint = null!;
    [Bound] private Text _textCount = null!;

    protected static GuildSystem Guild => GuildSystem.Instance;
    protected abstract List<NetGuildJoinMessageInfo> Letters { get; }
    protected abstract int Most { get; }
    public override bool IsSerious => true;

    protected void RefreshCells()
    {
        if (!Exists(this)) return;
        _emptyHint.IsOn = Letters.Count == 0;
        _textCount.Value = $"{Letters.Count}/{Most}";
        _scrollRect.Renew(_scrollCell.SceneObject, Letters.Count);
    }

    protected void ShowNothingYet()
    {
        _emptyHint.IsOn = false;
        _textCount.Value = $"0/{Most}";
    }

    void IGuildList.Show(GuildRow row, int index)
    {
        if (Letters.ElementAtOrDefault(index) is not { GuildInfo: var guild } letter) return;
        row.Setup(guild);
        row.ShowMessage(letter.Message);
        Offer(row, guild.GuildID);
    }

    protected abstract void Offer(GuildRow row, int guildId);
}

/// <summary>The guilds that the player has applied to.</summary>
public sealed class GuildApplyGuildListUI : GuildLetterListUI
{
    public static readonly ScreenId Id = new("UI_GuildApplyGuildList");

    protected override List<NetGuildJoinMessageInfo> Letters => Guild.ApplyGuildListCache;
    protected override int Most => VarnoConst.GUILD_APPLY_MAX;

    protected override void OnEnabled()
    {
        this.Hear(Guild.OnGetApplyGuildListEvent, OnGetApplyGuildListEvent);
        this.Hear(Guild.OnCancelJoinGuildEvent, OnCancelJoinGuildEvent);
    }

    /// <summary>A guild may have declined meanwhile, and nobody has told the player.</summary>
    public override void Setup()
    {
        RefreshCells();
        Guild.ReqGetApplyGuildList();
    }

    protected override void Offer(GuildRow row, int guildId) => row.SetButton(1, "GUILD_TAKE_BACK", () => Guild.ReqCancelJoinGuild(guildId));

    private void OnGetApplyGuildListEvent(Code _) => RefreshCells();

    private void OnCancelJoinGuildEvent(Code code)
    {
        if (code == Code.GUILD_REFUSE_JOIN_APPLY_SUCCESS) RefreshCells();
    }
}

/// <summary>The guilds that have invited the player.</summary>
public sealed class GuildInviteGuildListUI : GuildLetterListUI
{
    protected override List<NetGuildJoinMessageInfo> Letters => Guild.InviteGuildListCache;
    protected override int Most => VarnoConst.GUILD_INVITE_MAX;

    protected override void OnEnabled()
    {
        this.Hear(Guild.OnGetInviteGuildListEvent, OnGetInviteGuildListEvent);
        this.Hear(Guild.OnRefuseGuildInviteEvent, OnRefuseGuildInviteEvent);
        this.Hear(Guild.OnAgreeGuildInviteEvent, OnAgreeGuildInviteEvent);
    }

    public override void Setup()
    {
        ShowNothingYet();
        Guild.ReqGetInviteGuildList();
    }

    protected override void Offer(GuildRow row, int guildId)
    {
        row.SetButton(0, "GUILD_JOIN", () => Guild.ReqAgreeGuildInvite(guildId));
        row.SetButton(1, "GUILD_DECLINE", () => Guild.ReqRefuseGuildInvite(guildId));
    }

    private void OnGetInviteGuildListEvent(Code _) => RefreshCells();

    private void OnRefuseGuildInviteEvent(Code code)
    {
        if (code == Code.GUILD_INVITE_NOT_FOUND_DATA) CommonUIHelper.ShowCommonTipUI("GUILD_HALL_INVITECANCEL", callback: RefreshCells);
        else if (code == Code.GUILD_REFUSE_INVITE_SUCCESS) RefreshCells();
    }

    private void OnAgreeGuildInviteEvent(Code code)
    {
        switch (code)
        {
            case Code.GUILD_AGREE_INVITE_SUCCESS: OnClickCloseBtn(); break;
            case Code.GUILD_MEMBER_MAX: CommonUIHelper.ShowCommonTipUI("GUILD_HALL_INVITEFAIL", callback: RefreshCells); break;
            case Code.GUILD_INVITE_NOT_FOUND_DATA: CommonUIHelper.ShowCommonTipUI("GUILD_HALL_INVITECANCEL", callback: RefreshCells); break;
            case Code.GUILD_LEAVE_COOLING_FAIL: CommonUIHelper.ShowCommonTipUI(Texts.GetStr("GUILD_SETUP_WARN1", VarnoConst.GUILD_INVITE_TIME), false); break;
        }
    }
}
