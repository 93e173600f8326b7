using static Varno.Content.Mobs.Carter.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Somebody from our street who happens to be there. Foes may hit him, heroes can't; when he has had enough he only stands there, tired.</summary>
public abstract class Neighbour : PhasedEnemy
{
    private const string GoesHome = "fx_bs086_teleport_out";
    private const int LevelsADifficulty = 10, FriendlyBar = 2;

    /// <summary>Shots of foes meet him here.</summary>
    [Part("HitBox")] private readonly Collider2D _box = null!;
    [Part("Sign")] private readonly Transform _sign = null!;

    protected Neighbour() => AimPoint = new(0, 0.9f, 0);

    protected virtual bool CanBeHurt => true;

    protected override void OnCreated()
    {
        base.OnCreated();
        FxManager.Instance.PreloadFx(GoesHome, 2);
        this.HearAlways<StageEventCall>(EventManager.ID.STAGE_EVENT_CALL, call => { if (InGame) Called(call.nID); });
    }

    /// <summary>The stage calls something, perhaps him. Who is tired only goes home.</summary>
    protected virtual void Called(int id) { }

    protected override void OnSpawned()
    {
        (AllowAutoAim, _box.ComponentEnabled) = (false, CanBeHurt);
        if (CanBeHurt) SceneObject.GetBelow<ObjInfoBar>()?.SetPlayBar(MaxHp, Hp, "", EnemyData!.n_DIFFICULTY * LevelsADifficulty, FriendlyBar);
        Go(EventIdle);
    }

    protected override void Statuses()
    {
        On(EventIdle, "stand_loop").Enter(Stop).Enter(PutAway);
        On(Dead, "stand_weak_loop").Enter(Stop).Enter(PutAway);
    }

    /// <summary>Lists a phase in which he holds up his sign. What follows puts it away.</summary>
    protected Phase Shows(int phase) => On(EventIdle, phase, "show_sign").Sounds("neighbour_sign").Enter(() => _sign.SceneObject.IsOn = true);

    protected void PutAway() => _sign.SceneObject.IsOn = false;

    protected void Call(int id) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = id, tTransform = Transform });

    /// <summary>He goes home, called or because the stage is over.</summary>
    public override void BackToPool()
    {
        if (InGame && CanBeHurt) FxManager.Instance.Play(GoesHome, AimPosition, Quaternion.Identity);
        base.BackToPool();
    }

    public override void DeadBehavior(HurtPassParam hit)
    {
        if (Is(Dead)) return;
        _box.ComponentEnabled = false;
        Go(Dead);
    }
}
