namespace Varno.Battle;

/// <summary>Platforms that follow each other round a closed way, with whoever stands on them.</summary>
internal sealed class Ring(MapObjEvent map) : MapThing(map)
{
    /// <summary>What lies farther from the way isn't on it.</summary>
    private const float Beside = 0.5f;

    private sealed class Platform(Transform place, Vector3 at, int leg)
    {
        public readonly Transform Place = place;
        public readonly Riders Riders = new(place.SceneObject);
        public Vector3 At = at;
        public int Leg = leg;
    }

    private readonly List<Platform> _platforms = [];
    private Vector3[] _way = [];
    private float _speed;

    public override void Begin(Transform? cause)
    {
        Gather();
        if (_platforms.Count > 0) (Map.bCheckAble, Map.IsRunning) = (false, true);
    }

    private void Gather()
    {
        if (_way.Length > 0) return;
        Vector3 home = Map.Transform.Position;
        _way = [home, home + Data.MoveToPos, .. Map.Lists.listMutliMove.Select(p => p.tMovePos), home];
        float length = 0;
        for (int i = 1; i < _way.Length; i++) length += Vector3.Distance(_way[i - 1], _way[i]);
        if (Data.fMoveTime <= 0 || length == 0) return;
        _speed = length / Data.fMoveTime;
        for (int i = 0; i < Map.Transform.ChildCount; i++) Join(Map.Transform.Child(i));
    }

    public override void Pass(StateText state)
    {
        Gather();
        state.Pass(_platforms, platform => (platform.At, platform.Leg) = (state.Pass(platform.At), Math.Clamp(state.Pass(platform.Leg), 0, _way.Length - 2)));
    }

    private void Join(Transform place)
    {
        (float far, Vector3 at, int leg) = (Beside, default, -1);
        for (int i = 0; i + 1 < _way.Length; i++)
        {
            Vector3 way = _way[i + 1] - _way[i];
            float part = way == Vector3.Zero ? 0 : Math.Clamp(Vector3.Dot(place.Position - _way[i], way) / way.LengthSquared(), 0, 1);
            Vector3 near = _way[i] + way * part;
            if (Vector3.Distance(near, place.Position) is var distance && distance < far) (far, at, leg) = (distance, near, i);
        }
        if (leg < 0) place.SceneObject.IsOn = false;
        else _platforms.Add(new(place, at, leg));
    }

    public override void Run()
    {
        foreach (Platform p in _platforms)
        {
            float left = _speed * Step;
            while (left > 0)
            {
                Vector3 corner = _way[p.Leg + 1], way = corner - p.At;
                float far = way.Length();
                if (left < far)
                {
                    p.At += way * (left / far);
                    break;
                }
                (p.At, left, p.Leg) = (corner, left - far, (p.Leg + 1) % (_way.Length - 1));
            }
            Vector3 before = p.Place.Position;
            p.Place.Position = Whole(p.At);
            p.Riders.Carry(p.Place.Position - before, null);
        }
    }
}
