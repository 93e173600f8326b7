namespace Varno.Content.Bosses;

/// <summary>A spark that drifts slowly along the street, and looks for the height at which somebody is.</summary>
public sealed class TheFirstCastElectricFloat : BasicBullet
{
    private const float Waits = 0.2f, Pace = 4, Sight = 30;

    private int _side;
    private VarnoCharacter? _hero;

    protected override void OnStart()
    {
        base.OnStart();
        (_side, _hero) = (Direction.X > 0 ? 1 : -1, null);
    }

    protected override void Move()
    {
        if (Age > Waits)
        {
            Vector3 at = Transform.Position;
            // It doesn't change its mind when a friend comes nearer.
            if (_hero is not { Hp: > 0 } || !Exists(_hero)) _hero = StageUpdate.GetNearestPlayerByVintPos(new(at), (long)(Sight * Sight * 1e6f));
            Vector3 way = new(_side * Pace, _hero is null ? 0 : (_hero.AimPosition.Y - at.Y) / 2, 0);
            Speed = way.Length();
            Turn(way / Speed);
        }
        base.Move();
    }
}
