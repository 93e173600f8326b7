using Varno.Game.Guild;

namespace Varno.Game;

/// <summary>A place in a ranking: the first three have a medal, the player's own row is marked, and the chosen one has a ring.</summary>
public sealed class RankingRow : Component
{
    private const int Counted = 999;

    [Bound] private Text textRank = null!, textName = null!, textNote = null!, textValue = null!;
    [Bound] private Image medal = null!;
    [Bound] private PlayerIconBase portrait = null!;
    [Bound] private CommonSignBase sign = null!;
    [Bound] private CommonGuildBadge _guildBadge = null!;
    [Bound] private GuildLine guild = null!;
    [Bound] private SceneObject own = null!, chosen = null!;
    /// <summary>Of the first three places.</summary>
    [TemplateField] public Color[] medals = [];

    private Callback? _clicked;

    /// <param name="rank">From 1; below it for somebody who has none yet.</param>
    /// <param name="thing">What is ranked instead of the player; then the player stands below it, else the guild or the level.</param>
    /// <param name="badge">Of a guild, where guilds are ranked: it takes the place of the leader's portrait.</param>
    public void Setup(int rank, SocketPlayerHUD player, string value, bool isOwn, bool isChosen = false, string? thing = null, int? badge = null, Callback? clicked = null)
    {
        string name = Player.NameOf(player.m_Name);
        _clicked = clicked;
        (textRank.Value, textName.Value, textNote.Value, textValue.Value) = (RankText(rank), thing ?? name, thing is null ? Texts.GetStr("HOME_LEVEL", player.m_Level) : name, rank < 1 ? Texts.GetStr("NOT_FINISHED") : value);
        medal.Show(rank >= 1 && rank <= medals.Length);
        medal.Color = MedalOf(rank);
        portrait.Show(badge is null);
        portrait.Setup(player.m_IconNumber);
        _guildBadge.Show(badge is not null);
        _guildBadge.BadgeIndex = badge ?? 0;
        sign.Show(badge is null && player.m_TitleNumber > 0);
        sign.SetupSign(player.m_TitleNumber);
        guild.SceneObject.IsOn = false;
        if (thing is null) guild.Show(player.m_PlayerId);
        textNote.SceneObject.IsOn = !guild.SceneObject.IsOn;
        (own.IsOn, chosen.IsOn) = (isOwn, isChosen);
    }

    /// <summary>The colour of a place; all behind the first three have the same.</summary>
    public Color MedalOf(int rank) => rank >= 1 && rank <= medals.Length ? medals[rank - 1] : Theme.Color("porcelain");

    public static string RankText(int rank) => rank < 1 ? "" : rank > Counted ? $"{Counted}+" : rank.Grouped();

    public void OnClick() => _clicked.CheckTargetToInvoke();
}
