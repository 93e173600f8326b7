namespace Varno.Content.Bosses;

/// <summary>A ball of thunder that flies straight on until somebody is right above or below it. Then it turns to him, once.</summary>
public sealed class BS114_ThunderBallBullet : BasicBullet
{
    private const float Beside = 0.5f, Sight = 20;

    private bool _hasTurned;

    protected override void OnStart()
    {
        _hasTurned = false;
        base.OnStart();
    }

    protected override void Move()
    {
        base.Move();
        if (_hasTurned) return;
        Vector3 at = Transform.Position;
        if (StageUpdate.runPlayers.Find(hero => hero.Hp > 0 && hero.AimPosition - at is var way && MathF.Abs(way.X) < Beside && MathF.Abs(way.Y) < Sight) is not { } prey) return;
        _hasTurned = true;
        Turn(prey.AimPosition.Y + 1 > at.Y ? Vector3.UnitY : -Vector3.UnitY);
    }
}
