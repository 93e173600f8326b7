namespace Varno.Content.Heroes;

/// <summary>Pendulum blades: they pop up in a fan, hang there until the clock says so, and fly at whoever is near.</summary>
public sealed class OrpimBoomerangBullet : SeriesBullet
{
    private const float PopUp = 1.5f, Hangs = 1, Room = 0.5f;

    private float _age;
    private bool _flies;

    protected override int AtOnce => int.MaxValue;
    protected override bool IsOver => _flies && base.IsOver;

    protected override (Vector3 From, Vector3 Way) PlaceOf(int number, Vector3 origin, Vector3 aim, int chance)
    {
        float angle = GetBulletData.f_ANGLE * (0.5f - number / Math.Max(1f, GetBulletData.n_NUM_SHOOT - 1));
        return (origin, Vector3.Transform(Vector3.UnitY, Rotations.Euler(0, 0, angle)));
    }

    protected override void OnStart()
    {
        (_age, _flies) = (0, false);
        base.OnStart();
    }

    protected override void Move()
    {
        _age += GameTime.Delta;
        // Under a low ceiling it hangs lower.
        if (!_flies && Flown < PopUp && Physics2D.Ray(new(Transform.Position.X, Transform.Position.Y), new(Direction.X, Direction.Y), Room + Speed * GameTime.Delta, Layers.Mask("Block")).Found) Flown = PopUp;
        if (_flies || Flown < PopUp) base.Move();
        else if (_age < Hangs) Rest();
        else
        {
            (_flies, Flown) = (true, 0);
            Forget();
            Vector3 way = Prey() is { } target ? (target.AimPosition - Transform.Position) with { Z = 0 } : new(Shooter is { direction: CharacterDirection.LEFT } ? -1 : 1, 0, 0);
            if (way != default) Turn(Vector3.Normalize(way));
        }
    }

    protected override void Follow() { }
}
