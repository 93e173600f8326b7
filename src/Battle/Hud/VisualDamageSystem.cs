namespace Varno.Battle;

/// <summary>Shows a number for every hit, unless the player has switched them off.</summary>
public sealed class VisualDamageSystem : Component
{
    private const string ItemName = "DamageText";
    /// <summary>Only what is special is large, such as a shot that does nothing to a foe.</summary>
    private const float Size = 0.007f, Large = 0.01f, LineHeight = 0.2f;
    /// <summary>How far below its number a hero's feet are at most, and the middle of a foe.</summary>
    private const float HeroReach = 1.5f, FoeReach = 3.6f;
    private const int Remembered = 2;
    /// <summary>Numbers that follow each other quickly, or come at once, stand beside each other, or nobody could read them. In widths of the new one.</summary>
    private static readonly float[] Fan = [0, 0.5f, -0.5f, 0.25f, -0.25f, 1, -1];
    private static readonly string[] Keys = ["", "BATTLE_TEXT_MSG_ZOR", "BATTLE_TEXT_MSG_RECOVER", "BATTLE_TEXT_MSG_DEF", "BATTLE_TEXT_MSG_MISS", "BATTLE_TEXT_MSG_RESIST"];

    private static readonly string[] Captions = new string[Keys.Length];
    static VisualDamageSystem() => Statics.OnReset(() => Array.Fill(Captions, ""));

    private readonly List<Vector2> _taken = [];
    private readonly List<VisualDamage> _rising = [];
    private int _frames;
    private bool _visible;

    /// <summary>The word over a number of that kind.</summary>
    public static string Caption(DamageType kind) => Captions[(int)kind];

    /// <summary>Whether one of the heroes was hit.</summary>
    internal static bool IsOurs(int layerMask) => (layerMask & BulletScriptableObject.Instance.BulletLayerMaskPlayer) != 0;

    protected override void OnCreated()
    {
        for (int i = 1; i < Keys.Length; i++) Captions[i] = LocalizationManager.Instance.GetStr(Keys[i]);
        GenericEventManager.Instance.AttachEvent(EventManager.ID.UPDATE_SETTING, UpdateSetting);
        // The numbers go first; whoever burns is hurt until the whole stage has gone.
        this.HearAlways(EventManager.ID.SWITCH_SCENE, () => Listen(false));
        PoolManager.Instance.CreatePoolBase<VisualDamage>("prefab/damagetext", ItemName, 30, UpdateSetting);
    }

    protected override void OnRemoved()
    {
        GenericEventManager.Instance.DetachEvent(EventManager.ID.UPDATE_SETTING, UpdateSetting);
        Listen(false);
    }

    private void UpdateSetting() => Listen(Exists(this) && VarnoPlayerLocalData.Instance.SaveData.Setting.DmgVisible == 1);

    private void Listen(bool visible)
    {
        if (_visible == visible) return;
        _visible = visible;
        if (visible) GenericEventManager.Instance.AttachEvent<Vector2, int, int, DamageType>(EventManager.ID.SHOW_DAMAGE, ShowDamage);
        else GenericEventManager.Instance.DetachEvent<Vector2, int, int, DamageType>(EventManager.ID.SHOW_DAMAGE, ShowDamage);
    }

    /// <summary>Numbers over tall fighters come down into the picture. Those from the floor above it, where a friend fights, would belong to nobody there.</summary>
    private static bool IsAbovePicture(Vector2 point, int layerMask) => VarnoSceneManager.Instance.MainCamera is { } camera &&
        point.Y - (IsOurs(layerMask) ? HeroReach : FoeReach) > camera.Transform.Position.Y + StageHelper.Instance.fCameraHHalf;

    /// <summary>Numbers of one burst stand above each other, and leave the fighter free.</summary>
    private void ShowDamage(Vector2 point, int value, int layerMask, DamageType kind)
    {
        if (IsAbovePicture(point, layerMask)) return;
        bool isWard = kind == DamageType.Reduce && value <= 0;
        // A shield says so once at a time, and a hero who blinks after a blow has said it already.
        if (isWard && (_rising.Exists(other => other.IsOver(point, layerMask)) || Fight.Now.Players.Exists(hero => hero.IsInvincible && hero.GetSOBLayerMask() == layerMask))) return;
        while (_taken.Contains(point)) point.Y += LineHeight;
        _taken.Add(point);
        if (PoolManager.Instance.GetPoolObj<VisualDamage>(ItemName) is not { } number) return;
        number.Transform.LocalScale = new(kind == DamageType.Zor || isWard && !IsOurs(layerMask) ? Large : Size);
        number.Setup(point, value, layerMask, kind);
        _rising.RemoveAll(other => other.IsParked || other == number);
        number.StepAside(Fan.Select(way => number.Width * way).MinBy(way => number.Beyond(way) + _rising.Sum(other => number.Covers(other, way))));
        _rising.Add(number);
    }

    protected override void OnFrame()
    {
        // Also while hits go on without a break: each place that is taken has to be looked at.
        if (_taken.Count == 0 || _frames++ < Remembered) return;
        _taken.Clear();
        _frames = 0;
    }
}
