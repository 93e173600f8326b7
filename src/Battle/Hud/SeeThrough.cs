namespace Varno.Battle;

/// <summary>A part of the screen that grows clear while the player's hero, a foe, a rival or whatever he aims at is behind it.</summary>
public sealed class SeeThrough : Component
{
    private const float Clear = 0.3f, Pace = 6;
    /// <summary>It looks in every third frame: it takes longer to change, and looking costs more than all else that it does.</summary>
    private const int Looks = 3;

    /// <summary>It makes room for all that is drawn of a Warden: many a head reaches far above the box that can be hit.</summary>
    [TemplateField] public bool ForHeads;
    /// <summary>It grows clear only while the player uses keys: else he has to find it.</summary>
    [TemplateField] public bool OnlyRead;

    /// <summary>The boxes of all fighters on the screen: every such part asks for them at the same time.</summary>
    private static readonly List<Rect> Fighters = [];
    private static int _looked;

    private CanvasGroup _group = null!;
    private bool _hides;

    static SeeThrough() => Statics.OnReset(() =>
    {
        Fighters.Clear();
        _looked = 0;
    });

    /// <summary>Whoever moves the pad's buttons during a pause has no fight behind them.</summary>
    private bool IsArranged => SceneObject.Get<VirtualPadEditorDrag>() is not null;

    protected override void OnCreated() => _group = SceneObject.GetOrAdd<CanvasGroup>();

    protected override void OnFrame()
    {
        if (GameTime.Frame % Looks == 0) _hides = Hides();
        float goal = _hides ? Clear : 1, step = Pace * GameTime.Delta;
        _group.Alpha += Math.Clamp(goal - _group.Alpha, -step, step);
    }

    private bool Hides()
    {
        if (OnlyRead && (!InputManager.Instance.AreKeysInUse || IsArranged) || StageUpdate.GetMainPlayerVC() is not { Hp: > 0 } hero || VarnoSceneManager.Instance.MainCamera is not { } camera) return false;
        if (_looked != GameTime.Frame) Look(hero, camera);
        Rect own = UiInput.BoxOf(this);
        foreach (Rect fighter in Fighters)
            if (own.Meets(fighter)) return true;
        if (!ForHeads) return false;
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
            if (entry.mEnemy is { Hp: > 0, IsWorking: true, IsBoss: true } warden && IsBeforePart(warden)) return true;
        return false;

        bool IsBeforePart(EnemyControllerBase warden)
        {
            if (warden.ModelTransform?.SceneObject.Get<Figure>() is not { } figure) return false;
            foreach (SkinnedRenderer? part in figure.Parts)
                if (part is { IsWorking: true } && own.Meets(Place(part.Bounds, camera))) return true;
            return false;
        }
    }

    private static void Look(VarnoCharacter hero, Camera camera)
    {
        _looked = GameTime.Frame;
        Fighters.Clear();
        // His head reaches above the box that can be hit, and his health hangs over his head, also on a ride.
        Bounds body = hero.Controller.Collider2D.Bounds;
        Fighters.Add(Place((hero.refRideBaseObj?.tObjInfoBar ?? hero.objInfoBar) is { } bar ? body.Join(new(bar.Transform.Position, default)) : body, camera));
        Rect picture = new(0, 0, Screen.Width, Screen.Height);
        // A flower that was closed still stands there, but nobody needs to see it, nor whoever only walks by upstairs.
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
            if (entry.mEnemy is { Hp: > 0, IsWorking: true, Controller.Collider2D.ComponentEnabled: true } foe && Place(foe.Controller.Collider2D.Bounds, camera) is var place && place.Meets(picture) && !IsOnOtherFloor(hero, foe)) Fighters.Add(place);
        foreach (VarnoCharacter rival in Fight.Now.Players)
            if (rival.Hp > 0 && rival.SceneObject.Layer == VarnoLayerManager.Instance.PvpPlayerLayer) Add(rival.Controller);
        IAimTarget? aim = hero.IAimTargetLogicUpdate;
        if (Exists(aim) && Exists(aim!.AimTransform) && aim.AimTransform!.SceneObject.GetAbove<Controller2D>() is { } part) Add(part);

        void Add(Controller2D who) => Fighters.Add(Place(who.Collider2D.Bounds, camera));
    }

    /// <summary>A Warden may come through anything.</summary>
    private static bool IsOnOtherFloor(VarnoCharacter hero, EnemyControllerBase foe)
    {
        Vector3 from = hero.Controller.Collider2D.Bounds.Center, to = foe.Controller.Collider2D.Bounds.Center;
        return !foe.IsBoss && PlayerAutoAimSystem.IsHidden(new(from.X, from.Y), new(to.X - from.X, to.Y - from.Y), foe) && !PlayerAutoAimSystem.IsPastEdge(from, to);
    }

    private static Rect Place(Bounds body, Camera camera)
    {
        Vector3 low = camera.WorldToScreen(body.Min), high = camera.WorldToScreen(body.Max);
        return Rect.Between(new(low.X, low.Y), new(high.X, high.Y));
    }
}
