using static Varno.Content.Mobs.ShutterPorter.MainStatus;

namespace Varno.Content.Mobs;

/// <summary>Hangs under a ceiling until somebody comes, and lets its shutter down in front of him. Whoever stands below is pushed aside. Only the closed shutter can be broken.</summary>
public class ShutterPorter : PhasedEnemy
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, CloseGate }

    private const int Slats = 14;
    private const float SlatHeight = 0.431f, ClosingTime = 1, Width = 0.7f, Roll = 0.5f, Reach = 100;

    [Part("Wall")] private readonly BoxCollider2D _wall = null!;
    [Part("Bottom")] private readonly Transform _edge = null!;

    private readonly SceneObject[] _slats = new SceneObject[Slats];
    private (Vector2 Offset, Vector2 Size) _rolled;
    private float _floor;

    protected override void OnCreated()
    {
        base.OnCreated();
        _rolled = (Controller.Collider2D.Offset, Controller.Collider2D.Size);
        for (int i = 0; i < Slats; i++) _slats[i] = Transform.FindDeep($"Slat{i}")!.SceneObject;
    }

    protected override void OnSpawned()
    {
        Motion.IsFixed = true;
        TakePart(false);
        (Controller.Collider2D.Offset, Controller.Collider2D.Size) = _rolled;
        _floor = VarnoBattleUtility.RaycastIgnoreSelf(new(NowPos.X, NowPos.Y), -Vector2.UnitY, Reach, Controller.collisionMask, Transform) is { Found: true } hit ? hit.Distance : Slats * SlatHeight;
        Reel(Roll);
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Each(() => { if (Seek()) Decide(CloseGate); });
        On(CloseGate, "skill_01_start").Enter(() => PlaySE("EnemySE", "em064_shutter")).Then(1);
        On(CloseGate, 1, "skill_01_loop").Each(PushOut).For(ClosingTime).Then(2);
        On(CloseGate, 2, "skill_01_end").Enter(Shut).Then(3);
        On(CloseGate, 3, "idle_loop").Enter(Stand);
    }

    /// <summary>Lets it down so far.</summary>
    private void Reel(float length)
    {
        for (int i = 0; i < Slats; i++) _slats[i].IsOn = (i + 1) * SlatHeight < length;
        _edge.LocalPosition = _edge.LocalPosition with { Y = -length };
        (_wall.Offset, _wall.Size) = (new(0, -length / 2), new(Width, length));
    }

    private void PushOut()
    {
        for (int i = Fight.Now.Players.Count - 1; i >= 0; i--)
            if (Fight.Now.Players[i].Controller is var hero && StageResManager.CheckBoundsIntersectNoZEffect(hero.GetNewNowBounds(), _wall.Bounds)) hero.CheckCanMovePositionX(_wall);
    }

    private void Shut()
    {
        Reel(_floor);
        PushOut();
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.CAMERA_SHAKE, 1f);
    }

    /// <summary>From now on it can be broken.</summary>
    private void Stand()
    {
        Reel(_floor);
        (Controller.Collider2D.Offset, Controller.Collider2D.Size) = (_wall.Offset, _wall.Size + new Vector2(0.1f, 0));
        AimPoint = new(0, -_floor / 2, 0);
        TakePart(true);
    }

    /// <summary>Its motions know nothing of how far it is down.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame || !Is(CloseGate) || CheckActStatus((int)CloseGate, 0)) return;
        Reel(CheckActStatus((int)CloseGate, 1) ? float.Lerp(Roll, _floor, Math.Min(1, AiTimer.GetMillisecond() * 0.001f / ClosingTime)) : _floor);
    }

    /// <summary>Until it is closed nothing reaches it.</summary>
    public override int Hurt(HurtPassParam hit) => Hp > 0 && !AllowAutoAim ? Hp : base.Hurt(hit);
}
