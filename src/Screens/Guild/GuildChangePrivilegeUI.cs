/*
 * Changes who holds which post, through two windows that both send ReqChangeMemberPrivilege and
 * close at OnChangeMemberPrivilegeEvent, whatever its code. In the first, the post buttons report
 * a click to Choose, and Mark brings marks, preview and confirm button into line with _selected.
 * The second lists the cached members and hands the leader's post to one of them after a question.
 */
using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>Gives a member another post.</summary>
public sealed class GuildChangePrivilegeUI : VarnoUIBase
{
    public static readonly ScreenId<GuildChangePrivilegeUI> Id = new("UI_GuildChangePrivilege");

    [Bound] private GuildPerson _player = null!;
    /// <summary>Beside the member's present post the one that is chosen, once that is another.</summary>
    [Bound] private SceneObject _change = null!;
    [Bound] private GuildPrivilegeHelper _after = null!;
    [Bound] private GuildPostButton[] _posts = [];
    [Bound] private Button _confirmButton = null!;

    private NetMemberInfo _member = null!;
    /// <summary>
    /// Starts as the member's present post, so nothing can be confirmed until another one is
    /// chosen.
    /// </summary>
    private GuildPrivilege _selected;

    private static GuildSystem Guild => GuildSystem.Instance;

    protected override void OnEnabled() => this.Hear(Guild.OnChangeMemberPrivilegeEvent, OnChangeMemberPrivilegeEvent);

    /// <param name="options">The posts that the player may give away.</param>
    public void Setup(NetMemberInfo member, GuildPrivilege options)
    {
        (_member, _selected) = (member, (GuildPrivilege)member.Privilege);
        _player.Setup(member.MemberId);
        _player.ShowPost(member.Privilege);
        // The options hold several posts as bits, and each post contained in them is offered. None
        // has to be left out by name, because HasFlag is true for a zero value whatever the
        // options are. The posts come in ascending order of their values.
        GuildPrivilege[] posts = [.. Enum.GetValues<GuildPrivilege>().Where(p => p != GuildPrivilege.None && options.HasFlag(p))];
        for (int i = 0; i < _posts.Length; i++)
        {
            _posts[i].SceneObject.IsOn = i < posts.Length;
            if (i < posts.Length) _posts[i].Setup(posts[i], Choose);
        }
        Mark();
    }

    private void Choose(GuildPrivilege post)
    {
        _selected = post;
        Mark();
    }

    private void Mark()
    {
        foreach (GuildPostButton post in _posts) post.IsChosen = post.Post == _selected;
        // Both follow the same test, so they go off again when the player returns to the present
        // post.
        _confirmButton.Interactable = _change.IsOn = (int)_selected != _member.Privilege;
        _after.Setup(_selected);
    }

    /// <summary>There is one of each post: whoever has it now is told of in the question.</summary>
    public void OnClickConfirmBtn()
    {
        // Ordinary members share their post, so nobody has to give it up and no holder is looked
        // for. For another post the cache is searched for someone else who has it; if there is
        // one, the change waits for the player's yes.
        NetMemberInfo? holder = _selected == GuildPrivilege.GuildMember ? null : Guild.MemberInfoListCache.Find(m => m.Privilege == (int)_selected && m != _member);
        if (holder is null) Change();
        else CommonUIHelper.Confirm("GUILD_HALL_RANKREMOVE", Change, GuildTexts.NameOf(holder.MemberId));
    }

    /// <summary>
    /// Only sends the request; the member's data is not touched here.
    /// </summary>
    private void Change() => Guild.ReqChangeMemberPrivilege(_member.MemberId, (int)_selected);
    private void OnChangeMemberPrivilegeEvent(Code _) => OnClickCloseBtn();
}

/// <summary>A post that can be chosen.</summary>
public sealed class GuildPostButton : Component
{
    [Bound] private GuildPrivilegeHelper _post = null!;
    [Bound] private SceneObject SelectionMark = null!;

    private Action<GuildPrivilege>? _chosen;

    public GuildPrivilege Post { get; private set; }
    public bool IsChosen { set => SelectionMark.IsOn = value; }

    public void Setup(GuildPrivilege post, Action<GuildPrivilege> chosen)
    {
        (Post, _chosen) = (post, chosen);
        _post.Setup(post);
    }

    public void OnClick() => _chosen?.Invoke(Post);
}

/// <summary>Hands the guild over to another member.</summary>
public sealed class GuildChangePresidentListUI : VarnoUIBase, IGuildPeople
{
    public static readonly ScreenId Id = new("UI_GuildChangePresidentList");

    [Bound] private LoopScroll _scrollRect = null!;
    [Bound] private GuildMemberCell _scrollCell = null!;

    private static GuildSystem Guild => GuildSystem.Instance;

    protected override void OnEnabled()
    {
        this.Hear(Guild.OnChangeMemberPrivilegeEvent, OnChangeMemberPrivilegeEvent);
        // Members may come or go while the window is open, and the rows are bound by their index
        // in the cache.
        this.Hear(Guild.OnMembersChangedEvent, Setup);
    }

    public override void Setup() => _scrollRect.Renew(_scrollCell.SceneObject, Guild.MemberInfoListCache.Count);

    void IGuildPeople.Show(GuildPerson row, int index)
    {
        // The cache may have become shorter than the list on show; a row past its end is left
        // alone.
        if (Guild.MemberInfoListCache.ElementAtOrDefault(index) is not { } member) return;
        row.Setup(member.MemberId);
        row.ShowPost(member.Privilege);
        // The player's own row is given no button. The press keeps the member's id and not the
        // index, so a list that moves in the meantime doesn't change who is meant.
        if (member != Guild.SelfMemberInfo) row.SetButton(0, "GUILD_CROWN", () => Ask(member.MemberId));
    }

    private void Ask(string playerId) => CommonUIHelper.ConfirmForGood("GUILD_CROWN_ASK", () =>
    {
        // Set only once the player has agreed, so leaving without handing over keeps the window's
        // usual sound.
        CloseSE = SystemSE.NONE;
        Guild.ReqChangeMemberPrivilege(playerId, (int)GuildPrivilege.GuildLeader);
    }, GuildTexts.NameOf(playerId));

    private void OnChangeMemberPrivilegeEvent(Code _) => OnClickCloseBtn();
}
