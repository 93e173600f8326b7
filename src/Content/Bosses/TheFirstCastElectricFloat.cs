namespace Varno.Content.Bosses;

/// <summary>A spark that drifts slowly along the street, and looks for the height at which somebody is.</summary>
public sealed class TheFirstCastElectricFloat : BasicBullet
{
    private const float Waits = 0.2f, Pace = 4, Sight = 30;

    private int _side;

    protected override void OnStart()
    {
        base.OnStart();
        _side = Direction.X > 0 ? 1 : -1;
    }

    protected override void Move()
    {
        if (Age > Waits)
        {
            Vector3 at = Transform.Position;
            VarnoCharacter? hero = StageUpdate.GetNearestPlayerByVintPos(new(at), (long)(Sight * Sight * 1e6f));
            Vector3 way = new(_side * Pace, hero is null ? 0 : (hero.AimPosition.Y - at.Y) / 2, 0);
            Speed = way.Length();
            Turn(way / Speed);
        }
        base.Move();
    }
}
