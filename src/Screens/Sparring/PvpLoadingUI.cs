using System.Globalization;
using Varno.Game.Rooms;
using Varno.Screens.Heroes;

namespace Varno.Screens.Sparring;

/// <summary>Who fights whom, shown while the battle loads. The load begins once both sides have been seen.</summary>
public sealed class PvpLoadingUI : Component, ILoadingState
{
    private const int Song = 43;
    private const float Drop = .5f;

    [Bound] private DuelLoadingSide[] sides = [];
    [Bound] private SceneObject versus = null!;
    [Bound] private Image whiteMask = null!;

    private int _loading;

    public bool IsComplete { get; set; }

    protected override void OnStarted()
    {
        versus.Transform.LocalPosition = new(0, Clash.Far, 0);
        _loading = sides.Length;
        for (int i = 0; i < sides.Length; i++) sides[i].Setup(Duelists.Of(i), () =>
        {
            if (--_loading == 0 && Exists(this)) Meet();
        });
    }

    private void Meet()
    {
        VarnoUIBase.PlayUISE(SystemSE.RESULT);
        Clash.Play(this, versus, whiteMask, Drop, () => IsComplete = true, met: () => AudioManager.Instance.PlayBGM(AudioManager.BGM01, Song));
    }
}

/// <summary>One side before the fight: the heroes, their player, his weapons, and how far his game has loaded. Where several fight on a side, each of them has a row.</summary>
public sealed class DuelLoadingSide : Component
{
    private const float Far = 1000, Slide = .3f;

    [Bound] private ModelFigure[] heroes = [];
    /// <summary>Below each hero: who he is, where there are several, and his stars.</summary>
    [Bound] private SceneObject[] plates = [];
    [Bound] private Text[] names = [];
    [Bound] private StarClearComponent[] stars = [];
    [Bound] private RectTransform stage = null!;
    [Bound] private Text textName = null!;
    [Bound] private CommonIconBase[] weapons = [];
    [Bound] private CommonSignBase sign = null!;
    [Bound] private PvpPlayerLoadingProgress progress = null!;
    [Bound] private SceneObject about = null!;
    [Bound] private SceneObject[] places = [];
    [Bound] private DuelLoadingRow[] team = [];
    /// <summary>From where the heroes come: -1 is the left.</summary>
    [TemplateField] public float From = -1;

    public void Setup(List<Raw_MemberInfo> players, Action ready)
    {
        bool isTeam = Duelists.AreTeams;
        about.IsOn = !isTeam && players.Count > 0;
        for (int i = 0; i < team.Length; i++)
        {
            places[i].IsOn = isTeam && i < players.Count;
            if (places[i].IsOn) team[i].Show(players[i]);
        }
        NetCharacterInfo[] shown = [.. isTeam ? [] : players.SelectMany(p => p.netSealBattleSettingInfo!.CharacterList).Take(heroes.Length)];
        for (int i = 0; i < heroes.Length; i++)
        {
            heroes[i].SceneObject.IsOn = plates[i].IsOn = i < shown.Length;
            // The right side looks back.
            heroes[i].Transform.LocalScale = new(-From, 1, 1);
            if (i >= shown.Length) continue;
            Duelists.Show(heroes[i], shown[i], players[0].netSealBattleSettingInfo!.MainWeaponInfo);
            names[i].Value = shown.Length > 1 ? Tables.GetHeroName(shown[i].CharacterID) : "";
            stars[i].SetActiveStar(shown[i].Star);
        }
        Tweens.Value(this, From * Far, 0, Slide, x => stage.LocalPosition = new(x, 0, 0)).Delay(Slide).With(Ease.CubicOut).IgnoreTimeScale().OnComplete(ready);
        if (!about.IsOn) return;
        Raw_MemberInfo first = players[0];
        textName.Value = first.Nickname;
        Duelists.Show(weapons, first.netSealBattleSettingInfo!);
        if (Player.CheckPlayerIsSelf(first.PlayerId)) sign.SetupSign(Net.playerInfo.netPlayerInfo?.TitleID ?? 0);
        else sign.SetupSignFromHUD(first.PlayerId);
        progress.Setup(first.PlayerId);
    }
}

/// <summary>One of several on a side, with the hero he leads.</summary>
public sealed class DuelLoadingRow : Component
{
    [Bound] private CommonIconBase hero = null!;
    [Bound] private Text textName = null!;
    [Bound] private CommonIconBase[] weapons = [];
    [Bound] private PvpPlayerLoadingProgress progress = null!;

    internal void Show(Raw_MemberInfo player)
    {
        textName.Value = player.Nickname;
        progress.Setup(player.PlayerId);
        if (player.netSealBattleSettingInfo is not { } brought) return;
        if (brought.CharacterList is [var leader, ..]) hero.SetPlayerCharacterInfo(leader);
        hero.EnableIsPlayingBadge(false);
        Duelists.Show(weapons, brought);
    }
}

/// <summary>How far a player has loaded. Each game tells the others about its own.</summary>
public sealed class PvpPlayerLoadingProgress : Component
{
    private const string Begins = "progress";
    private const float Period = .3f, Half = .5f;

    [Bound] private Text text = null!;

    private string _uid = "";
    private float _scene, _stage, _total;

    public void Setup(string uid)
    {
        _uid = uid;
        Show(0);
        if (!Player.CheckPlayerIsSelf(uid)) return;
        this.Hear<float>(EventManager.ID.UPDATE_SCENE_PROGRESS, part => _scene = Math.Max(_scene, part));
        this.Hear<float>(EventManager.ID.UPDATE_STAGE_RES_PROGRESS, part => _stage = Math.Max(_stage, part));
        CallLater(nameof(Tell), Period, Period);
    }

    protected override void OnEnabled() => this.Hear(CB.NTBroadcastToRoom, Listen);

    private void Show(float part)
    {
        _total = part;
        text.Value = ((int)(part * 100)).Percent();
    }

    private void Tell()
    {
        float now = _scene * Half + _stage * Half;
        if (now == _total) return;
        Show(now);
        VarnoBattleServerManager.Instance.BroadcastToRoom(string.Create(CultureInfo.InvariantCulture, $"{Begins}#{_uid}#{now}"));
    }

    private void Listen(object? message)
    {
        if (_total >= 1 || message is not NTBroadcastToRoom { Action: { } told } || !told.StartsWith(Begins, StringComparison.Ordinal) || told.Split('#') is not [_, var who, var part] || who != _uid) return;
        Show(float.TryParse(part, CultureInfo.InvariantCulture, out float value) ? Math.Clamp(value, 0, 1) : 0);
    }
}
