namespace Varno.Content.Mobs;

/// <summary>A spark in a tube. Each hit shortens it; when it is all but out, the stage goes on. Heroes can't break the tube, but what rolls over it does.</summary>
public class FuseEel : PhasedEnemy
{
    public enum MainStatus { Idle }

    private const float LifeLength = 2.3f, LeastLength = 0.6f, Foot = 0.2f, Pushed = 0.1f;

    [Part("Bolt")] private readonly Transform _bolt = null!;
    [Part("Cap")] private readonly Transform _cap = null!;

    private int _event;
    private bool _hasCalled;
    private float _place;

    public FuseEel() => AimPoint = new(0, 1, 0);

    /// <summary>What it calls in the end.</summary>
    public override void SetEventCtrlID(int id) => _event = id;

    protected override void OnSpawned()
    {
        (Motion.IsFixed, AllowAutoAim, _hasCalled, _bolt.SceneObject.IsOn) = (true, false, false, false);
        Go(MainStatus.Idle);
        Shine();
    }

    protected override void OnGone()
    {
        base.OnGone();
        _event = 0;
    }

    protected override void Statuses() => On(MainStatus.Idle, "idle_loop").Enter(() => { Stop(); _place = NowPos.X; }).Each(BreakIfPushed);

    private void BreakIfPushed()
    {
        if (Hp == 1 && MathF.Abs(NowPos.X - _place) > Pushed) Kill();
    }

    /// <summary>The spark is as long as it has life, and the upper cap comes down with it. It shines between them until it is out.</summary>
    private void Shine()
    {
        float length = Hp > 1 ? float.Lerp(LeastLength, LifeLength, (Hp - 1f) / (MaxHp - 1)) : 0;
        _cap.LocalPosition = new(0, Foot + length, 0);
        _bolt.LocalScale = new(1, length, 1);
        if (_bolt.SceneObject.IsOn == length > 0) return;
        // Where nothing is left of it shots fly on.
        _bolt.SceneObject.IsOn = Controller.Collider2D.ComponentEnabled = length > 0;
        PlaySE("BattleSE", length > 0 ? "bt_denkikan_lp" : "bt_denkikan_stop");
        if (length == 0 && SceneObject.GetBelow<ObjInfoBar>() is { } bar) StageResManager.RemoveInfoBar(bar);
    }

    protected override void Recognise()
    {
        base.Recognise();
        if (InGame) Shine();
    }

    public override int Hurt(HurtPassParam hit)
    {
        if (Hp > 0 && hit.IsPlayer) hit.dmg = Math.Min(hit.dmg, Hp - 1);
        int left = base.Hurt(hit);
        if (left < 1) return left;
        Shine();
        if (left == 1 && !_hasCalled && _event != 0) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = _event, tTransform = Transform });
        _hasCalled |= left == 1;
        return left;
    }
}
