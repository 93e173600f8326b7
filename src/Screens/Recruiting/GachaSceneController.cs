using Varno.Screens.Rewards;

namespace Varno.Screens.Recruiting;

/// <summary>The kiln opens. Light through the door tells how good the best thing inside is, or not quite yet. Then one pot after the other bursts.</summary>
/// <remarks>Everything in it is the player's already: whoever skips, or ends the game, loses nothing.</remarks>
public sealed class GachaSceneController : VarnoUIBase
{
    public static readonly ScreenId<GachaSceneController> Id = new("UI_GachaScene");
    /// <summary>So many in a hundred great things first look like less.</summary>
    private const int SpChangeRate = 11, Great = 5, Song = 38;
    private const float Heating = 1.7f, Swing = 0.5f, PerLight = 0.08f, Coming = 0.45f, Patience = 4;

    private static readonly Color Ember = Color.Hex("#FF9A3C"), Bright = Color.Hex("#FFF0C0"), Dim = Color.Hex("#A05050");

    [Bound] private RectTransform front = null!, leftDoor = null!, rightDoor = null!, rack = null!, pot = null!;
    [Bound] private Image heat = null!, spill = null!, dark = null!, flash = null!, aura = null!, rays = null!, cracks = null!, room = null!;
    [Bound] private SceneObject potView = null!, rackPot = null!, knock = null!, embers = null!;
    [Bound] private SceneObject[] bursts = [];

    private sealed record Piece(NetRewardInfo Reward, bool IsNew, int Rare, bool Pretends)
    {
        /// <summary>The player has him, or it, already and gets something else.</summary>
        public bool IsChanged => !IsNew && (Reward.IsKind(RewardType.Character) || Reward.IsKind(RewardType.Weapon));
    }

    private readonly List<Piece> _pieces = [];
    /// <summary>Of each pot in the kiln its light and the pot itself.</summary>
    private readonly List<Image[]> _lights = [];
    private NetRewardsEntity rewardsEntity = new();
    private bool isCeiling, _skips, skipAll, _knocked, isDoorSpChange;

    /// <summary>Shows what has been drawn; afterwards the list of it stands before the kilns, if it says anything new.</summary>
    public static void Enter(NetRewardsEntity rewards, bool isCeiling) => UI.Open(Id, scene => scene.Init(rewards, isCeiling));

    public void Init(NetRewardsEntity p_rewardsEntity, bool p_isCeiling)
    {
        (rewardsEntity, isCeiling, _EscapeEvent) = (p_rewardsEntity, p_isCeiling, EscapeEvent.CLOSE_UI);
        List<int> heroes = [.. rewardsEntity.CharacterList.Select(c => c.CharacterID)], weapons = [.. rewardsEntity.WeaponList.Select(w => w.WeaponID)];
        // Of two of a kind, the first is new.
        foreach (NetRewardInfo reward in rewardsEntity.RewardList.Where(r => r.IsGachaBonus == 0))
        {
            int rare = reward.Rarity();
            bool isNew = reward.IsKind(RewardType.Character) ? heroes.Remove(reward.RewardID) : reward.IsKind(RewardType.Weapon) && weapons.Remove(reward.RewardID);
            _pieces.Add(new(reward, isNew, rare, IsGreat(reward, rare) && LooseRandom.Range(0, 100) < SpChangeRate));
        }
        isDoorSpChange = _pieces.Exists(p => IsGreat(p.Reward, p.Rare) && !p.Pretends) && LooseRandom.Range(0, 100) < SpChangeRate;
        PlayOwnMusic("BGM01", Song);
        StartRoutine(Play());
    }

    private static bool IsGreat(NetRewardInfo reward, int rare) => rare >= Great || reward.IsKind(RewardType.Character);
    private static int Shown(Piece piece) => piece.Pretends ? Math.Max(1, piece.Rare - 1) : piece.Rare;

    private IEnumerator<Wait?> Play()
    {
        foreach (Piece piece in _pieces)
        {
            SceneObject small = rackPot.Copy(rack);
            small.IsOn = true;
            _lights.Add(small.GetAllBelow<Image>());
        }
        int best = _pieces.Count == 0 ? 1 : _pieces.Max(Shown);
        yield return Wait.For(OpenDoor(isDoorSpChange ? Math.Max(1, best - 2) : best, best));
        yield return Wait.For(LightRack());
        (front.SceneObject.IsOn, embers.IsOn, potView.IsOn) = (false, false, true);
        for (int i = 0; i < _pieces.Count; i++)
        {
            if (!skipAll) yield return Wait.For(Fire(_pieces[i]));
            // After "skip all" only new heroes and weapons introduce themselves.
            if (skipAll && !_pieces[i].IsNew) continue;
            bool closed = false, isLast = !_pieces.Skip(i + 1).Any(piece => piece.IsNew || !skipAll);
            UI.Open(GachaResultUI.Id, result => result.Setup(_pieces[i].Reward, _pieces[i].IsNew, isLast), () => closed = true);
            yield return Wait.Until(() => closed);
            flash.Color = Bright.Fade(0);
        }
        PlayEnd();
    }

    /// <summary>Lets something go on for a while; when the player skips, it is over at once.</summary>
    private IEnumerator<Wait?> Run(float seconds, Action<float> step)
    {
        bool done = false;
        int tween = Tweens.Value(this, 0, 1, seconds, step).OnComplete(() => done = true).Id;
        yield return Wait.Until(() => done || _skips || skipAll);
        Tweens.Cancel(tween);
        step(1);
    }

    private IEnumerator<Wait?> OpenDoor(int seeming, int best)
    {
        knock.IsOn = false;
        // Whoever knows the kiln hears that a pot will pretend.
        PlayUISE(Cue(seeming >= Great ? 110 : _pieces.Exists(piece => piece.Pretends) ? 111 : 113));
        yield return Wait.For(Run(Heating, t => Heat(t, Prizes.Glow(seeming))));
        if (seeming != best && !_skips && !skipAll)
        {
            // It seems to cool down. Then somebody knocks.
            PlayUISE(Cue(112));
            yield return Wait.For(Run(0.5f, t => Heat(1 - 0.85f * t, Prizes.Glow(seeming))));
            knock.IsOn = true;
            float waited = 0;
            yield return Wait.Until(() => _knocked || _skips || skipAll || (waited += GameTime.Delta) > Patience);
            knock.IsOn = false;
            if (!skipAll) PlayUISE(Cue(110));
            yield return Wait.For(Run(0.7f, t => Heat(0.3f + 0.7f * t, Prizes.Glow(best))));
        }
        PlayUISE(Cue(119));
        yield return Wait.For(Run(Swing, t =>
        {
            float open = 1 - MathF.Pow(1 - t, 3);
            leftDoor.LocalScale = rightDoor.LocalScale = new(0.94f - 0.8f * open, 1, 1);
            flash.Color = Bright.Fade(0.9f * (1 - t) * (1 - t));
        }));
    }

    /// <summary>The hotter, the more the door rattles, and the wider the light comes through.</summary>
    private void Heat(float heat, Color glow)
    {
        float rattle = MathF.Sin(heat * 130) * heat * heat;
        leftDoor.LocalScale = new(1 - heat * 0.04f - 0.012f * rattle, 1, 1);
        rightDoor.LocalScale = new(1 - heat * 0.04f + 0.012f * rattle, 1, 1);
        front.LocalEuler = new(0, 0, 0.25f * rattle);
        // First it is only fire; then the light takes the colour of the best thing inside.
        Color light = heat < 0.5f ? Color.Lerp(Ember, Bright, heat * 2) : Color.Lerp(Bright, glow, heat * 2 - 1);
        this.heat.Color = Color.Lerp(Dim, Color.White, heat);
        spill.Color = light.Fade(0.1f + 0.75f * heat);
        dark.Color = dark.Color.Fade(0.7f - 0.65f * heat);
    }

    /// <summary>Every pot inside lights up in its colour, and the player goes in.</summary>
    private IEnumerator<Wait?> LightRack()
    {
        if (_lights.Count > 0 && !skipAll) PlayUISE(Cue(_lights.Count >= 10 ? 115 : 114));
        int lit = 0;
        yield return Wait.For(Run(PerLight * _lights.Count + 0.6f, t =>
        {
            for (; lit < _lights.Count && t * (PerLight * _lights.Count + 0.6f) >= PerLight * lit; lit++)
            {
                Color glow = Prizes.Glow(Shown(_pieces[lit]));
                (_lights[lit][0].Color, _lights[lit][1].Color) = (glow, Color.Lerp(glow, Color.White, 0.35f));
            }
        }));
        yield return Wait.For(Run(Coming, t =>
        {
            front.LocalScale = new(1 + 1.8f * t * t);
            flash.Color = Bright.Fade(t * t);
        }));
        _skips = false;
    }

    /// <summary>A pot gets hot, cracks, and bursts. The rarer, the longer it takes.</summary>
    private IEnumerator<Wait?> Fire(Piece piece)
    {
        _skips = false;
        (pot.SceneObject.IsOn, cracks.Color) = (true, Color.Clear);
        PlayUISE(Cue(piece.Pretends ? 116 : piece.Rare >= Great ? 117 : 118));
        Color seeming = Prizes.Glow(Shown(piece)), glow = Prizes.Glow(piece.Rare);
        float seconds = 0.8f + 0.15f * piece.Rare + (IsGreat(piece.Reward, piece.Rare) ? 0.5f : 0);
        yield return Wait.For(Run(seconds, t => Warm(t, seeming)));
        if (piece.Pretends && !_skips)
        {
            flash.Color = Bright.Fade(0.8f);
            PlayUISE(Cue(117));
            yield return Wait.For(Run(0.9f, t =>
            {
                flash.Color = Bright.Fade(0.8f * (1 - t));
                Warm(0.6f + 0.4f * t, glow);
            }));
        }
        pot.SceneObject.IsOn = false;
        SceneObject burst = bursts[Math.Clamp(piece.Rare - 1, 0, bursts.Length - 1)];
        burst.IsOn = true;
        yield return Wait.For(Run(0.3f, t => flash.Color = Bright.Fade(t * t)));
        burst.IsOn = false;
    }

    private void Warm(float heat, Color glow)
    {
        float arrives = Math.Min(1, heat * 5), shakes = MathF.Sin(heat * 110) * heat * heat;
        flash.Color = Bright.Fade(Math.Max(0, 1 - heat * 6));
        pot.LocalScale = new((0.7f + 0.3f * arrives) * (1 + 0.08f * heat));
        pot.LocalEuler = new(0, 0, 4 * shakes);
        cracks.Color = Color.Lerp(glow, Color.White, heat * 0.6f).Fade(Math.Clamp(heat * 1.6f - 0.3f, 0, 1));
        aura.Color = Color.Lerp(glow, Bright, 0.25f + 0.35f * heat).Fade(0.3f + 0.7f * heat);
        aura.Transform.LocalScale = new(0.6f + 0.7f * heat + 0.04f * shakes);
        room.Color = Color.Lerp(Theme.Color("ink"), glow, 0.1f + 0.35f * heat);
        rays.Color = Color.Lerp(glow, Bright, 0.4f).Fade(0.8f * heat * heat);
        rays.Transform.LocalEuler = new(0, 0, 40 * heat);
    }

    private void PlayEnd()
    {
        IsLock = false;
        CloseUIBase();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_SHOP);
        // Nobody has to look twice at the only thing that came out.
        bool isTold = rewardsEntity.RewardList.Count == 1 && _pieces is [{ IsChanged: false } only] && (only.IsNew || !skipAll);
        if (!isTold) UI.Open(RewardScreens.Rewards, popup => popup.Setup(rewardsEntity, isCeiling));
        else if (!isCeiling) RewardPopupUI.AskForReview(rewardsEntity.RewardList);
    }

    /// <summary>Below zero it skips the rest, else what happens now.</summary>
    public void SkipGacha(int count)
    {
        if (count < 0) skipAll = true;
        else _skips = true;
        PlayUISE(count < 0 ? SystemSE.SKIP : SystemSE.OTHER_TIP);
    }

    public void OnKnock() => _knocked |= knock.IsOn;

    // There is no way back out of an open kiln but through it.
    public override void OnClickCloseBtn() => SkipGacha(-1);

    private static SystemSE Cue(int number) => (SystemSE)number;
}
