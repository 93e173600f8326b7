namespace Varno.Battle;

/// <summary>Stops after a moment and becomes several side by side. When they have found their places all fly on, each to somebody else if there are so many.</summary>
public class DivisionBullet : BasicBullet
{
    private Vector3 _drift;
    private float _room, _waits;
    private bool _isDivided;

    [TemplateField] public int DivisionNum = 2;
    /// <summary>Units that it flies first, and between two of them; and units a second in which they part.</summary>
    [TemplateField] public float DivideDistance = 0.2f, DivisionSpace = 0.5f, DivideSpeed = 2;
    /// <summary>Seconds before they part, and until they fly on.</summary>
    [TemplateField] public float Pause = 0.5f, DivisionTime = 1;

    protected override void OnStart()
    {
        if (!isSubBullet) (_isDivided, _waits, _room) = (false, Pause, 0);
        base.OnStart();
    }

    protected override void Move()
    {
        if (_isDivided && _waits <= 0 || !_isDivided && Flown < DivideDistance)
        {
            base.Move();
            return;
        }
        if (_room > 0)
        {
            float step = Math.Min(_room, DivideSpeed * GameTime.Delta);
            _room -= step;
            Transform.Position += _drift * step;
        }
        Rest();
        _waits -= GameTime.Delta;
        if (_waits <= 0 && !_isDivided) Divide();
    }

    public override void Hit(Collider2D col)
    {
        if (_isDivided) base.Hit(col);
    }

    private void Divide()
    {
        (_isDivided, _waits) = (true, DivisionTime);
        IAimTarget[] prey = [.. Finder?.InReach(TargetMask).Where(IsOpen) ?? []];
        for (int i = 0; i < DivisionNum; i++)
        {
            if (Another() is not DivisionBullet next) return;
            int side = i % 2 == 0 ? 1 : -1;
            // A little backward, so that the first one stays ahead.
            Vector3 way = new Vector3(-Direction.Y, Direction.X, 0) * side - Direction / 2;
            (next._isDivided, next._waits, next._drift, next._room) = (true, DivisionTime, Vector3.Normalize(way), DivisionSpace * (i / 2 + 1));
            next.Go(null, Transform.Position, Direction, TargetMask, prey.Length > 0 ? prey[(i + 1) % prey.Length] : Target, 0);
        }
    }
}
