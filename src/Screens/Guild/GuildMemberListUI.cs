using Varno.Game.Guild;

namespace Varno.Screens.Guild;

/// <summary>Who is in any guild, as the community server knows it.</summary>
public sealed class GuildMemberListUI : VarnoUIBase, IGuildPeople
{
    public static readonly ScreenId<GuildMemberListUI> Id = new("UI_GuildMemberList");

    [Bound] private Text _textMemberCount = null!;
    [Bound] private LoopScroll _scrollRect = null!;
    [Bound] private GuildMemberCell _scrollCell = null!;
    [Bound] private SceneObject _emptyHint = null!;

    private static GuildSystem Guild => GuildSystem.Instance;

    public SocketGuildInfo? GuildInfoCache { get; private set; }
    public List<SocketGuildMemberInfo> MemberInfoListCache { get; private set; } = [];

    public void Setup(int guildId)
    {
        _emptyHint.IsOn = false;
        _textMemberCount.Value = "";
        Guild.SendSocketGetGuildInfoReq([guildId], guilds =>
        {
            GuildInfoCache = guilds.FirstOrDefault();
            Guild.SendSocketGetGuildPlayerIdListReq(guildId, ids => Guild.SendSocketGetGuildMemberInfoReq(ids, members =>
            {
                MemberInfoListCache = [.. members.OrderBy(m => m.GuildPrivilege)];
                Guild.RefreshBusyStatusAndSearchHUD(ids, RefreshCells);
            }));
        });
    }

    private void RefreshCells()
    {
        if (!Exists(this)) return;
        _emptyHint.IsOn = MemberInfoListCache.Count == 0;
        _textMemberCount.Value = GuildInfoCache is { } guild ? $"{MemberInfoListCache.Count}/{GuildTexts.LimitOf(Math.Max(1, guild.GuildRank))}" : "";
        _scrollRect.Fill(_scrollCell.SceneObject, MemberInfoListCache.Count);
    }

    void IGuildPeople.Show(GuildPerson row, int index)
    {
        if (MemberInfoListCache.ElementAtOrDefault(index) is not { } member) return;
        row.Setup(member.PlayerId, () => UI.Open(GuildSubMenuUI.Id, menu => menu.Setup(member.PlayerId, row.PortraitPlace, isInHall: false)));
        row.ShowPost(member.GuildPrivilege);
        row.ShowSign();
        row.ShowChat();
    }
}
