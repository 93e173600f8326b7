using System.Globalization;

namespace Varno.Battle;

/// <summary>
/// Lives, health and time of both sides in a fight between players. It is the referee as well: it lets the fallen come back, or the next hero of their team, and says who has won. The host's word counts.
/// </summary>
public sealed class PvpBarUI : VarnoUIBase, IDuelBar, ICatchesUp
{
    private const int SeasonDefeats = 3;
    private const float LongestMatch = 300;

    [Bound] private readonly Text textTime = null!;
    [Bound] private readonly PvpBarUnit unitBlue = null!, unitRed = null!;

    /// <summary>Who lies on the ground and will be back.</summary>
    private readonly HashSet<string> _waiting = [];
    private double _ends;
    private float _shown = -1;
    private int _told = -1;
    private bool _isSeason, _isEnd;

    private static VarnoBattleServerManager Room => VarnoBattleServerManager.Instance;
    private static string Me => GameServerService.Instance.PlayerIdentify;
    private static bool IsBlueOwn => Room.GetMainPlayerTeam() == 1;
    private static bool IsPaused => VarnoGameManager.Instance.IsGamePause;

    private float Left => (float)(_ends - GameTime.Now);
    private PvpBarUnit SideOf(string player) => Room.GetPlayerTeam(player) == 1 ? unitBlue : unitRed;
    private PvpBarUnit Against(PvpBarUnit side) => side == unitBlue ? unitRed : unitBlue;

    /// <summary>Both sides have all their lives.</summary>
    public override void Setup()
    {
        STAGE_TABLE? stage = StageHelper.Instance.LastStage;
        _isSeason = stage is not null && StageEntry.IsSeason(stage);
        unitBlue.Init(IsBlueOwn, VarnoConst.PVP_1VS1_CONTINUE, VarnoConst.PVP_1VS1_CONTINUE);
        unitRed.Init(!IsBlueOwn, VarnoConst.PVP_1VS1_CONTINUE, VarnoConst.PVP_1VS1_CONTINUE);
        SetTime(stage?.n_TIME ?? LongestMatch);
        UpdatePlayer();
        this.HearAlways(EventManager.ID.STAGE_UPDATE_PLAYER_LIST, UpdatePlayer);
        this.HearAlways<VarnoCharacter, bool>(EventManager.ID.STAGE_PLAYER_DESTROY_ED, UnRegisterPlayer);
    }

    // The time.

    public void SetTime(float fTimeSet) => _ends = GameTime.Now + fTimeSet;

    protected override void OnLateFrame()
    {
        // Whoever leads gains nothing by a break.
        if (IsPaused) _ends += GameTime.Delta;
        float left = Left;
        if (_isEnd || left == _shown) return;
        _shown = left;
        // Every other second the others hear from the host how late it is.
        int second = (int)left;
        if (second % 2 == 0 && second != _told)
        {
            _told = second;
            StageUpdate.Tell(StageWord.CountDown, (left - StageSyncManager.Instance.HostAvgDelayTime).ToString(CultureInfo.InvariantCulture));
        }
        Write(Math.Max(0, left));
        if (left <= 0) End(Judge());
    }

    private void Write(float left) => textTime.Value = string.Create(CultureInfo.InvariantCulture, $"{(int)left / 60 % 60:00}:{(int)left % 60:00}:{(int)(left * 100) % 100:00}");

    /// <summary>The time is over: more lives win, then more health. Whoever is equal in both has drawn, and so has everybody while nobody was hurt, however much health each of them has.</summary>
    private int Judge()
    {
        if (unitBlue.Lives != unitRed.Lives) return ResultOf(unitBlue.Lives > unitRed.Lives);
        return unitBlue.IsUnhurt && unitRed.IsUnhurt || unitBlue.Health == unitRed.Health ? Outcome.Drawn : ResultOf(unitBlue.Health > unitRed.Health);
    }

    private static int ResultOf(bool blueWins) => blueWins == IsBlueOwn ? Outcome.Won : Outcome.Lost;

    // For somebody who comes back.

    public void Pass(StateText state)
    {
        (int blue, int red, float left) = (state.Pass(unitBlue.Lives), state.Pass(unitRed.Lives), state.Pass(Left));
        if (!state.IsTold) return;
        if (StageUpdate.Running is { HasWaitedForHim: true })
            (blue, red, left) = IsBlueOwn ? (Math.Max(blue, unitBlue.Lives), red, Left) : (blue, Math.Max(red, unitRed.Lives), Left);
        _isEnd &= blue <= 0 || red <= 0;
        unitBlue.Init(IsBlueOwn, VarnoConst.PVP_1VS1_CONTINUE, blue);
        unitRed.Init(!IsBlueOwn, VarnoConst.PVP_1VS1_CONTINUE, red);
        SetTime(left);
        // Somebody who had fallen here stands with the host, and may fall again at once.
        UpdatePlayer();
    }

    /// <summary>A player has fallen, and will be back, or the next one of his heroes will come.</summary>
    internal bool Awaits(string player) => _waiting.Contains(player);

    /// <summary>How many lives a player has left.</summary>
    internal int LivesOf(string player) => SideOf(player).Lives;

    /// <summary>Somebody stands, and says how many lives he has left: of a blow that was seen here he may have heard nothing.</summary>
    internal void Correct(string player, int lives)
    {
        if (!_isEnd) SideOf(player).SetLives(Math.Clamp(lives, 1, VarnoConst.PVP_1VS1_CONTINUE));
    }

    // Who stands and who has fallen.

    private void UpdatePlayer()
    {
        if (_isEnd || Fight.Now.Players.Count == 0) return;
        foreach (VarnoCharacter hero in Fight.Now.Players.ToArray())
        {
            hero.HurtActions -= Hurt;
            if (!Room.HasPlayer(hero.sPlayerID)) continue;
            if (hero.Hp > 0)
            {
                SideOf(hero.sPlayerID).SetHp(hero.sPlayerID, hero.Hp, hero.MaxHp);
                hero.HurtActions += Hurt;
            }
            else if (hero.sPlayerID == Me) LetBack(hero);
        }
        unitBlue.ShowHealth();
        unitRed.ShowHealth();
        if (unitBlue.Lives <= 0 || unitRed.Lives <= 0) End(unitBlue.Lives == unitRed.Lives ? Outcome.Drawn : ResultOf(unitBlue.Lives > 0));
    }

    private void Hurt(StageObjBase who)
    {
        var hero = (VarnoCharacter)who;
        PvpBarUnit side = SideOf(hero.sPlayerID);
        if (hero.Hp <= 0)
        {
            hero.HurtActions -= Hurt;
            if (!_isSeason || CountsForSeason(hero, side)) side.ReducedLife();
            else side.ShowLives(side.Lives - 1);
            if (_isSeason) Room.NoteFallen(hero.sPlayerID, hero.CharacterID);
            StageUpdate.Running?.Events.KeepOwn();
        }
        side.SetHp(hero.sPlayerID, hero.Hp, hero.MaxHp);
        side.ShowHealth();
    }

    /// <summary>Notes a defeat for the server, from the local player's side. After the third one of a player nothing counts any more.</summary>
    private bool CountsForSeason(VarnoCharacter fallen, PvpBarUnit side)
    {
        int own = side.Lost + 1, other = Against(side).Lost;
        (int kills, int defeats) = fallen.sPlayerID == Me ? (other, own) : (own, other);
        if (Math.Max(side.Lost, other) >= SeasonDefeats) return false;
        Room.listCmdSeasonBattleInfoReq.Add(new() { PlayerID = fallen.sPlayerID, CharacterId = fallen.CharacterID, HP = fallen.Hp, KillCount = kills, BeKilledCount = defeats });
        Room.OnSetSeasonKillCount(kills, defeats);
        return true;
    }

    private void UnRegisterPlayer(VarnoCharacter fallen, bool leaves)
    {
        if (!leaves) LetBack(fallen);
    }

    private void LetBack(VarnoCharacter fallen)
    {
        if (_isEnd || SideOf(fallen.sPlayerID).Lives < 1 || !_waiting.Add(fallen.sPlayerID)) return;
        StartRoutine(_isSeason ? ChangeHero(fallen) : Rise(fallen));
    }

    private IEnumerator<Wait?> Rise(VarnoCharacter fallen)
    {
        yield return Wait.For(Fight.Now.Room.Rise(fallen, VarnoConst.PVP_1VS1_CONTINUE_TIME, VarnoConst.PVP_3VS3_CONTINUE_TIME - VarnoConst.PVP_1VS1_CONTINUE_TIME));
        _waiting.Remove(fallen.sPlayerID);
    }

    /// <summary>The next hero of his team takes over.</summary>
    private IEnumerator<Wait?> ChangeHero(VarnoCharacter fallen)
    {
        string player = fallen.sPlayerID;
        yield return CoroutineDefine._waitForEndOfFrame;
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_PLAYER_DESTROY_ED, fallen, true);
        for (float left = VarnoConst.PVP_1VS1_CONTINUE_TIME; left > 0; left -= IsPaused ? 0 : GameTime.Delta) yield return CoroutineDefine._waitForEndOfFrame;
        _waiting.Remove(player);
        if (Exists(fallen)) fallen.SetActiveFalse();
        Fight.Now.Room.ChangeNextCharacter(player);
        if (player == Me) StageUpdate.Tell(StageWord.NextHero, player, evenAsGuest: true);
    }

    /// <summary>It is decided, as it is seen here.</summary>
    private void End(int how)
    {
        if (_isEnd) return;
        _isEnd = true;
        foreach (VarnoCharacter hero in Fight.Now.Players) hero.HurtActions -= Hurt;
        StageUpdate.Running?.Outcome.Decide(how);
    }
}

/// <summary>One side: its lives, and the health of all who fight for it.</summary>
public sealed class PvpBarUnit : Component
{
    [Bound] private readonly HealthBar health = null!;
    [Bound] private readonly Image[] lives = null!;

    private readonly Dictionary<string, (int Now, int Max)> _players = [];
    private int _most;

    public int Lives { get; private set; }
    public int Lost => _most - Lives;
    public int Health => _players.Values.Sum(p => p.Now);
    public bool IsUnhurt => Lost == 0 && _players.Values.All(p => p.Now == p.Max);

    public void Init(bool isOwn, int most, int now)
    {
        (_most, Lives) = (most, now);
        health.Color = Theme.Color(isOwn ? "porcelain" : "ember");
        health.Jump(1, 1);
        ShowLives(Lives);
    }

    public void SetHp(string player, int now, int max) => _players[player] = (Math.Max(0, now), max);

    public void ShowHealth()
    {
        if (_players.Count > 0) health.Show(Health, _players.Values.Sum(p => p.Max));
    }

    public void ReducedLife() => SetLives(Lives - 1);

    public void SetLives(int left)
    {
        Lives = left;
        ShowLives(Lives);
    }

    /// <param name="left">Fewer than he has, if he has fallen once more when it was decided.</param>
    public void ShowLives(int left)
    {
        for (int i = 0; i < lives.Length; i++) lives[i].Color = i < left ? Theme.Color("gold") : Theme.Color("ink").Fade(0.6f);
    }
}
