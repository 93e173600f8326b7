using static Varno.Content.Bosses.GessaHoop.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>One of Gessa's two hoops. It goes up and down along its wall, makes four stops and leaves through the wall: one of ice shoots on its way, one of thunder where it stops.</summary>
public sealed class GessaHoop : SentFoe
{
    public enum MainStatus { Idle, Move, Skill, MoveOut }

    private const int Ice = 1, Thunder = 2, Speed = 4000, Stops = 4, ThunderShots = 3;
    /// <summary>Milliseconds after which both have found their walls: they begin together.</summary>
    private const int Gathers = 1100;
    private const float WallDis = 0.75f, High = 7, Beyond = 5, IceShot = 0.2f, IceRest = 0.5f, ThunderEvery = 0.25f, Less = 0.13f;

    private Arena _room;
    private int _side, _stop, _left;
    private bool _isIce, _hasShot;

    protected override void OnSpawned()
    {
        base.OnSpawned();
        Go(Idle);
    }

    /// <summary>To its wall: -1 is the left one. Stops are the top, the middle, the bottom and the middle again.</summary>
    public void Begins(Arena room, int side, int stop, bool isIce)
    {
        (_room, _side, _stop, _isIce, _left) = (room, side, stop, isIce, Stops);
        Look?.UpdateTex(isIce ? -1 : 0);
        UpdateDirection(-side);
        Go(Move);
    }

    private float Height => MathF.Min(_room.Max.Y - _room.Min.Y, High) * (_stop switch { 0 => 1, 2 => 0, _ => 0.5f });
    private Vector3 Place => new(_side < 0 ? _room.Min.X + WallDis : _room.Max.X - WallDis, _room.Min.Y + WallDis + Height, 0);

    protected override void Statuses()
    {
        On(Idle, "idle_loop").Enter(Stop);
        On(Move, "spin_loop").Enter(() => { _hasShot = !_isIce || _left == Stops; MoveTo(Place, _left == Stops ? 3 * Speed : Speed); }).Each(ShootOnTheWay)
            .Until(() => Arrived() && (_left < Stops || AiTimer.GetMillisecond() > Gathers)).Then(Skill);
        On(Skill, "idle_loop").Enter(() => _stop = (_stop + 1) % Stops).Repeats(() => _isIce ? (1, IceRest) : (ThunderShots, ThunderEvery), shot => { if (!_isIce && Shoot(Thunder) is CastOfGessaThunderBallBullet ball) ball.Size = 1 - shot * Less; })
            .Then(() => Go(--_left > 0 ? Move : MoveOut));
        On(MoveOut, "spin_loop").Enter(() => MoveTo(NowPos + new Vector3(_side * Beyond, 0, 0), Speed)).Until(Arrived).Then(BackToPool);
    }

    private void ShootOnTheWay()
    {
        if (_hasShot || AiTimer.GetMillisecond() < IceShot * 1000) return;
        _hasShot = true;
        Shoot(Ice);
    }

    private BulletBase? Shoot(int slot)
    {
        PlaySE("BossSE", "cast_shot");
        return Fire(slot, NowPos, new(-_side, 0, 0));
    }
}
