using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>A page of the hall that lists players, and says how many members there are.</summary>
public abstract class GuildPeoplePage : VarnoChildUIBase, IGuildPeople
{
    [Bound] private Text _textMemberCount = null!;
    [Bound] private LoopScroll _scrollRect = null!;
    [Bound] private GuildMemberCell _scrollCell = null!;
    [Bound(Optional = true)] private SceneObject? _emptyHint;
    /// <summary>Answers everybody at once.</summary>
    [Bound(Optional = true)] private SceneObject? _forAll;

    protected static GuildSystem Guild => GuildSystem.Instance;
    protected static int MemberLimit => Guild.GuildSetting?.MemberLimit ?? 0;

    protected abstract int Count { get; }

    public override void Setup() => RefreshCells();

    protected override void OnEnabled() => this.Hear(Guild.OnMembersChangedEvent, RefreshCells);

    protected void RefreshCells()
    {
        if (!Exists(this) || Guild.GuildInfoCache is null) return;
        _textMemberCount.Value = Texts.GetStr("GUILD_MEMBERS", $"{Guild.MemberInfoListCache.Count}/{MemberLimit}");
        if (_emptyHint is not null) _emptyHint.IsOn = Count == 0;
        if (_forAll is not null) _forAll.IsOn = Count > 0;
        _scrollRect.Renew(_scrollCell.SceneObject, Count);
    }

    void IGuildPeople.Show(GuildPerson row, int index)
    {
        if (index < Count) Show(row, index);
    }

    protected abstract void Show(GuildPerson row, int index);
}

/// <summary>The guild's members.</summary>
public sealed class GuildMemberListChildUI : GuildPeoplePage
{
    protected override int Count => Guild.MemberInfoListCache.Count;

    protected override void Show(GuildPerson row, int index)
    {
        NetMemberInfo member = Guild.MemberInfoListCache[index];
        row.Setup(member.MemberId, () => UI.Open(GuildSubMenuUI.Id, menu => menu.Setup(member.MemberId, row.PortraitPlace, isInHall: true)));
        row.ShowPost(member.Privilege);
        row.ShowDonation(member.ZuquakMoney);
        row.ShowMessage(Texts.GetStr("GUILD_SIEGE_SCORE", member.Score.Grouped()));
        row.ShowChat();
    }
}

/// <summary>Players who would like to join.</summary>
public sealed class GuildApplyPlayerListChildUI : GuildPeoplePage
{
    protected override int Count => Guild.ApplyPlayerListCache.Count;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        this.Hear(Guild.OnAgreePlayerApplyEvent, OnAnswered);
        this.Hear(Guild.OnRefusePlayerApplyEvent, OnAnswered);
    }

    protected override void Show(GuildPerson row, int index)
    {
        NetPlayerJoinMessageInfo applicant = Guild.ApplyPlayerListCache[index];
        row.Setup(applicant.PlayerID);
        row.ShowMessage(applicant.Message);
        row.SetButton(0, "GUILD_TAKE_IN", () => Guild.ReqAgreePlayerApply(applicant.PlayerID));
        row.SetButton(1, "GUILD_DECLINE", () => Guild.ReqRefusePlayerApply(applicant.PlayerID));
    }

    /// <summary>All find a place, or none comes: the server knows who has left meanwhile.</summary>
    public void OnClickAgreeAllBtn() => Guild.ReqAgreePlayerApply();
    public void OnClickRefuseAllBtn() => Guild.ReqRefusePlayerApply();

    private void OnAnswered(Code code)
    {
        switch (code)
        {
            case Code.GUILD_MEMBER_MAX: CommonUIHelper.ShowCommonTipUI("GUILD_HALL_ADDMAX"); break;
            case Code.GUILD_APPLY_NOT_FOUND_DATA: CommonUIHelper.ShowCommonTipUI("GUILD_HALL_APPLYCANCEL", callback: Guild.ReqGetApplyPlayerList); break;
            case Code.GUILD_LEAVE_COOLING_FAIL: CommonUIHelper.ShowCommonTipUI(Texts.GetStr("GUILD_SETUP_WARN2", VarnoConst.GUILD_INVITE_TIME), false); break;
            default: RefreshCells(); break;
        }
    }
}
