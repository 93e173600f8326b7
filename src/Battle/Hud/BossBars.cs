namespace Varno.Battle;

/// <summary>The health of bosses, one below the other. A new bar fills up before the fight; whoever can't be beaten has none and is healed for ever.</summary>
public sealed class BossBars : Component
{
    private const int FillSound = 41, FullSound = 42;
    private const float Step = 128;

    [Bound] private readonly BossBar bar = null!;

    private readonly List<BossBar> _bars = [];
    private readonly List<StageObjBase> _unbeatable = [];
    private Action? _full;
    private float _sinceHealed;

    public void Add(StageObjBase boss, int lines, int max, string icon, bool leavesWithBoss)
    {
        // Who has fallen goes when the next one comes, and so does his empty bar.
        foreach (BossBar b in _bars)
            if (b.Boss is { Hp: < 1 }) b.Leave();
        BossBar own = _bars.Find(b => b.Boss == boss) ?? _bars.Find(b => b.Boss is null) ?? bar.SceneObject.Copy(Transform).Get<BossBar>()!;
        _bars.Remove(own);
        _bars.Add(own);
        own.Begin(boss, lines, max, icon, leavesWithBoss, Place);
        // No entrance fills the bar of whoever joins a fight that goes on.
        if (StageHelper.Instance.bEnemyActive) own.Fill(0);
        Place();
    }

    public void AddUnbeatable(StageObjBase boss) => _unbeatable.Add(boss);

    /// <summary>Bars without a boss stay away in any case.</summary>
    public void Show(bool on)
    {
        foreach (BossBar b in _bars) b.IsMeant = on;
        Place();
    }

    private void Place()
    {
        Vector2 place = bar.SceneObject.Rect!.AnchoredPosition;
        foreach (BossBar b in _bars)
        {
            if (!b.SceneObject.IsOn) continue;
            b.SceneObject.Rect!.AnchoredPosition = place;
            place.Y -= Step;
        }
    }

    /// <summary>Fills all bars and then calls back, at once if there is nothing to fill.</summary>
    /// <param name="health">How far; 0 is what each boss has.</param>
    public void Fill(int health, Action done)
    {
        _full += done;
        foreach (BossBar b in _bars) b.Fill(health);
        if (IsFilling) AudioManager.Instance.PlayBattleSE(FillSound);
        else End();
    }

    private bool IsFilling => _bars.Exists(b => b.IsFilling);

    protected override void OnFrame()
    {
        if (VarnoGameManager.Instance.IsGamePause) return;
        foreach (BossBar b in _bars) b.Rise(GameTime.Delta);
        if (_full is not null && !IsFilling) End();
        if (_unbeatable.Count == 0 || (_sinceHealed += GameTime.Delta) < 1) return;
        _sinceHealed = 0;
        foreach (StageObjBase boss in _unbeatable)
            if (Exists(boss)) boss.Hp = boss.MaxHp;
    }

    private void End()
    {
        AudioManager.Instance.PlayBattleSE(FullSound);
        Action? full = _full;
        _full = null;
        full?.Invoke();
    }

    protected override void OnRemoved()
    {
        if (_full is not null) AudioManager.Instance.PlayBattleSE(FullSound);
    }
}

/// <summary>One of them. Much health lies in layers, each with its colour; a number tells how many lie below.</summary>
public sealed class BossBar : Component
{
    private const float FillTime = 2;
    private static readonly Color[] Layers = [new(1, 0.69f, 0.29f), new(1, 0.42f, 0.18f)];

    [Bound] private readonly HealthBar health = null!;
    [Bound] private readonly Image below = null!, portrait = null!;
    [Bound] private readonly Text count = null!, bossName = null!;
    [Bound] private readonly BuffIcons buffs = null!;

    private int _layer = 1, _value, _below = -1, _goal;
    private bool _leaves;
    private Action? _left;

    public StageObjBase? Boss { get; private set; }
    public bool IsFilling { get; private set; }
    /// <summary>The stage may hide a boss's bar.</summary>
    public bool IsMeant { get; set { field = value; SceneObject.IsOn = value && Boss is not null; } }
    /// <summary>How many layers lie below, and how much of the upper one is left.</summary>
    public (int Below, float Part) Shown => (_below, health.Shown.Front);

    internal void Begin(StageObjBase boss, int lines, int max, string icon, bool leavesWithBoss, Action left)
    {
        Forget();
        (Boss, _leaves, _left, _value, _below) = (boss, leavesWithBoss, left, 0, -1);
        lines = Math.Clamp(lines, 1, Math.Max(1, max));
        _layer = Math.Max(1, max / lines);
        _layer += (max % _layer + lines - 1) / lines;
        portrait.Load(AssetBundleScriptableObject.Instance.m_iconBossHead, icon.IsNullString() ? "icon_boss_foe" : icon, Color.White);
        string name = boss is EnemyControllerBase { EnemyData: { } row } ? Tables.BossNameKey(row) : "";
        bossName.Value = LocalizationManager.Instance.IsValidKey(name) ? LocalizationManager.Instance.GetStr(name) : "";
        boss.HurtActions += HurtCB;
        boss.selfBuffManager.UpdateBuffBar += UpdateBuffCB;
        UpdateBuffCB(boss.selfBuffManager);
        IsMeant = true;
        Show(0);
    }

    private void Forget()
    {
        if (Boss is not { } boss) return;
        boss.HurtActions -= HurtCB;
        boss.selfBuffManager.UpdateBuffBar -= UpdateBuffCB;
        (Boss, IsFilling) = (null, false);
    }

    protected override void OnRemoved() => Forget();

    internal void Fill(int goal)
    {
        _goal = goal;
        IsFilling = Boss is not null && Goal > _value;
    }

    private int Goal => _goal != 0 ? _goal : Boss?.Hp ?? 0;

    internal void Rise(float seconds)
    {
        if (!IsFilling) return;
        Show(Math.Min(Goal, _value + Math.Max(1, (int)(Goal * seconds / FillTime))));
        IsFilling = _value < Goal;
    }

    public void HurtCB(StageObjBase boss)
    {
        if (boss.Hp != _value) Show(Math.Max(0, boss.Hp));
        if (boss.Hp > 0) return;
        IsFilling = false;
        SceneObject.GetAbove<BattleInfoUI>()?.EndFight();
        if (!_leaves) return;
        Leave();
        _left?.Invoke();
    }

    internal void Leave()
    {
        Forget();
        IsMeant = false;
    }

    public void UpdateBuffCB(PerBuffManager of) => buffs.Show(of);

    private void Show(int value)
    {
        bool rises = value >= _value;
        _value = value;
        int under = value > 0 ? (value - 1) / _layer : 0;
        if (under != _below)
        {
            _below = under;
            health.Color = ColorOf(under);
            below.SceneObject.IsOn = under > 0;
            below.Color = ColorOf(under - 1);
            count.Value = under > 0 ? "×" + under.ToString(System.Globalization.CultureInfo.InvariantCulture) : "";
            health.Jump(_layer, _layer);
        }
        if (rises) health.Jump(value - under * _layer, _layer);
        else health.Show(value - under * _layer, _layer);
    }

    /// <summary>The last layer is red, those above it glow.</summary>
    private static Color ColorOf(int under) => under <= 0 ? Theme.Color("ember") : Layers[under % Layers.Length];
}
