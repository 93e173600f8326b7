using static Varno.Content.Bosses.ChestnutBurr.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>A chestnut burr: thrown in an arc, it stops in the air a little above the hand that threw it, turns once, and opens. Then it is in everybody's way. One that only falls breaks.</summary>
public class ChestnutBurr : PhasedEnemy
{
    public enum MainStatus { Idle, Open }

    private const int Touch = 0, Rise = 1000;
    private const float Wide = 1.2f, Gap = 0.01f;

    [Part("CollideBullet")] private readonly CollideBullet _shell = null!;
    [Part("BlockCollider")] private readonly Transform _spikes = null!;
    [Part("Spikes")] private readonly Transform _look = null!;

    private int _stopsAt;
    private bool _hasRisen;

    protected override bool IsThrown => true;

    protected override void OnSpawned()
    {
        _stopsAt = Controller.LogicPosition.y + Rise;
        _spikes.SceneObject.IsOn = _look.SceneObject.IsOn = Motion.IgnoreGravity = _hasRisen = false;
        Go(Idle);
    }

    protected override void Statuses()
    {
        On(Idle, "spin").Strikes(Touch, _shell).Each(Fly).Until(() => _hasRisen && Motion.Velocity.y <= 0 && Controller.LogicPosition.y <= _stopsAt).Then(Open);
        On(Open, "settle").Strikes(Touch, _shell).Enter(() => { Stop(); Motion.IgnoreGravity = true; }).For(1).Then(1);
        On(Open, 1, "opens").Enter(() => { _look.SceneObject.IsOn = true; PlaySE("BossSE", "burr_open"); }).Then(2);
        On(Open, 2, "open").Enter(Spread).Until(static () => false);
    }

    /// <summary>Whatever it meets on its way breaks it.</summary>
    private void Fly()
    {
        _hasRisen |= Motion.Velocity.y > 0;
        if (AtWall || Grounded || Motion.Velocity.x > 0 && Controller.Collisions.right || Motion.Velocity.x < 0 && Controller.Collisions.left) Kill();
    }

    /// <summary>Once its spikes are out, whoever stands in them is pushed out at the nearer side.</summary>
    private void Spread()
    {
        _spikes.SceneObject.IsOn = true;
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            Vector3 way = hero.Transform.Position - NowPos;
            if (MathF.Abs(way.X) >= Wide || MathF.Abs(way.Y + Wide / 2) >= Wide) continue;
            hero.Controller.SetLogicPosition(new VInt3(hero.Transform.Position with { X = NowPos.X + (way.X > 0 ? 1 : -1) * (Wide + Gap) }));
        }
    }
}
