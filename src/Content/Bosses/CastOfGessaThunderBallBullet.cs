namespace Varno.Content.Bosses;

/// <summary>Flies straight until a hero is right above or below it, and then at him, once.</summary>
public sealed class CastOfGessaThunderBallBullet : BasicBullet
{
    private const float Sees = 20;

    private bool _hasTurned;

    /// <summary>Of three, each is smaller than the one before.</summary>
    public float Size { set => Swell(value); }

    protected override void OnStart()
    {
        _hasTurned = false;
        Size = 1;
        base.OnStart();
    }

    protected override void Move()
    {
        base.Move();
        if (_hasTurned) return;
        Vector3 at = Transform.Position;
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            Vector3 way = hero.AimPosition - at;
            if (hero.Hp <= 0 || MathF.Abs(way.X) > DefaultRadiusX + 0.3f || MathF.Abs(way.Y) > Sees) continue;
            _hasTurned = true;
            Turn(new(0, way.Y > 0 ? 1 : -1, 0));
            return;
        }
    }
}
