using Varno.Game.Friends;
using Varno.Game.Rooms;
using Varno.Screens.Heroes;

namespace Varno.Screens.Sparring;

/// <summary>A side after the fight: who played, and each of its fighters.</summary>
public sealed class DuelSide : Component
{
    private const int Lost = 0, Won = 1, Drawn = 2;

    [Bound] private Text textName = null!, textKills = null!;
    [Bound] private PlayerIconBase portrait = null!;
    [Bound] private RankIconBase rank = null!;
    [Bound] private DuelRow[] rows = [];
    [Bound] private CommonIconBase[] weapons = [];
    [Bound] private ModelFigure hero = null!;
    [Bound] private SceneObject winner = null!;
    /// <summary>Who it is, if only one has fought on this side, and otherwise a flag.</summary>
    [Bound] private SceneObject alone = null!, together = null!;
    /// <summary>What has decided a fight for a flag; whom each has beaten has not.</summary>
    [Bound] private SceneObject flag = null!;
    [Bound] private Text textFlag = null!;
    [Bound] private Button AddFriendBtn = null!;

    private string _player = "";

    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;

    /// <param name="result">The local player's: 0 lost, 1 won, 2 a draw.</param>
    /// <param name="flagPoints">None where nobody has fought for a flag.</param>
    public void Setup(List<Raw_MemberInfo> players, bool isSeason, int result, int? flagPoints)
    {
        SceneObject.IsOn = players.Count > 0;
        if (players is not [{ netSealBattleSettingInfo: { } settings } first, ..]) return;
        bool isOwn = players.Exists(p => Player.CheckPlayerIsSelf(p.PlayerId));
        _player = first.PlayerId;
        winner.IsOn = result != Drawn && isOwn == (result == Won);
        (alone.IsOn, together.IsOn) = (players.Count == 1, players.Count > 1);
        textName.Value = alone.IsOn ? first.Nickname : Texts.GetStr(isOwn ? "SPARRING_OWN_SIDE" : "SPARRING_OTHER_SIDE");
        textKills.Value = players.Sum(p => p.nKillNum).Grouped();
        flag.IsOn = flagPoints is not null;
        textFlag.Value = (flagPoints ?? 0).Grouped();
        portrait.Setup(settings.PlayerInfo.PortraitID);
        rank.SceneObject.IsOn = isSeason;
        if (isSeason && Room.GetHunterRankTable(isOwn && !Room.bSeasonExpired ? Room.CurrentScore : settings.PVPScore) is { } step) rank.Setup(step.n_MAIN_RANK, step.n_SUB_RANK);
        AddFriendBtn.SceneObject.IsOn = MayAsk(_player);
        Duelists.Show(weapons, settings);
        if (isSeason) ShowTeam(first, settings.CharacterList, isBeaten: isOwn ? result == Lost : result == Won);
        else ShowPlayers(players);
        hero.SceneObject.IsOn = !isSeason && players.Count == 1;
        if (!hero.SceneObject.IsOn) return;
        hero.act = winner.IsOn ? HeroAct.Cheer : HeroAct.Stand;
        Duelists.Show(hero, settings.CharacterList[0], settings.MainWeaponInfo);
    }

    /// <summary>Each hero of a season team: his share of the damage, and the health that he has left.</summary>
    private void ShowTeam(Raw_MemberInfo player, List<NetCharacterInfo> team, bool isBeaten)
    {
        const double Whole = 300;
        int member = Room.ListMemberInfo.IndexOf(player);
        double left = Whole;
        for (int i = 0; i < rows.Length; i++)
        {
            rows[i].SceneObject.IsOn = i < team.Count;
            if (i >= team.Count || Room.FindSeasonHero(member, team[i].CharacterID) is not { } fared) continue;
            // Together they can't have done more than there was to beat.
            fared.m_Percent = Math.Min(fared.m_Percent, left);
            left -= fared.m_Percent;
            bool isGone = isBeaten || i < player.nNowCharacterID;
            // Each game counts a hit on its own hero before that hurts him, so whoever fought last has what both were told at the end.
            float health = i == player.nNowCharacterID && player.nHealth > 0 ? player.nHealth / 100f : (float)fared.m_HP / Math.Max(1, fared.m_MHP);
            rows[i].Show(team[i], "", Texts.GetStr("PERCENT", fared.m_Percent.ToString("0.0", System.Globalization.CultureInfo.CurrentCulture)), isGone ? 0 : health, false, isDamage: true);
        }
    }

    /// <summary>Alone a player reads the health that is left, in a team the share of the damage; the best one has a star.</summary>
    private void ShowPlayers(List<Raw_MemberInfo> players)
    {
        int[] shares = Raw_MemberInfo.Shares(players);
        Raw_MemberInfo best = players.MaxBy(p => p.nALLDMG)!;
        for (int i = 0; i < rows.Length; i++)
        {
            rows[i].SceneObject.IsOn = i < players.Count;
            if (i >= players.Count) continue;
            if (players.Count > 1)
            {
                rows[i].Show(players[i], shares[i].Percent(), best.nALLDMG > 0 && players[i] == best);
                continue;
            }
            rows[i].Show(players[i].netSealBattleSettingInfo!.CharacterList[0], "", players[i].nHealth.Percent(), players[i].nHealth / 100f, false);
        }
    }

    /// <summary>Whether somebody can be asked to be friends.</summary>
    internal static bool MayAsk(string player) => !Player.CheckPlayerIsSelf(player) && !FriendHelper.Instance.IsFriend(player) && UI.Has(FriendScreens.Invite);
    internal static void AskToBeFriends(string player) => UI.Open(FriendScreens.Invite, invite => invite.Setup(player));

    public void OnFriendInvite() => AskToBeFriends(_player);
}

/// <summary>One fighter of a side.</summary>
public sealed class DuelRow : Component
{
    /// <summary>The width that a name has where weapons follow.</summary>
    private const float BesideWeapons = 236;

    [Bound] private CommonIconBase icon = null!;
    [Bound] private Text textName = null!, textValue = null!, textKills = null!;
    [Bound] private Gauge health = null!;
    /// <summary>What one of several players has brought, and whom he has beaten.</summary>
    [Bound] private SceneObject best = null!, player = null!;
    /// <summary>Tells that the value isn't the health beside it.</summary>
    [Bound] private SceneObject damage = null!;
    [Bound] private CommonIconBase[] weapons = [];
    [Bound] private Button AddFriendBtn = null!;

    private string _player = "";

    /// <param name="name">Empty for the hero's own.</param>
    public void Show(NetCharacterInfo hero, string name, string value, float part, bool isBest, bool isDamage = false)
    {
        icon.SetupSeasonIcon(hero.CharacterID, hero.Star, hero.Skin, 0, false);
        textName.Value = name.Length > 0 ? name : Tables.GetHeroName(hero.CharacterID);
        textValue.Value = value;
        health.Amount = part;
        (best.IsOn, damage.IsOn) = (isBest, isDamage);
    }

    /// <summary>One of several who have fought on a side.</summary>
    public void Show(Raw_MemberInfo who, string share, bool isBest)
    {
        NetSealBattleSettingInfo brought = who.netSealBattleSettingInfo!;
        Show(brought.CharacterList[0], who.Nickname, share, 0, isBest);
        (player.IsOn, health.SceneObject.IsOn, _player) = (true, false, who.PlayerId);
        textName.RectTransform.SizeDelta = textName.RectTransform.SizeDelta with { X = BesideWeapons };
        textKills.Value = who.nKillNum.Grouped();
        Duelists.Show(weapons, brought);
        AddFriendBtn.SceneObject.IsOn = DuelSide.MayAsk(_player);
    }

    public void OnFriendInvite() => DuelSide.AskToBeFriends(_player);
}
