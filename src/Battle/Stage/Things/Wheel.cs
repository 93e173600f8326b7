namespace Varno.Battle;

/// <summary>Platforms that circle their common middle and stay upright, with whoever stands on them.</summary>
internal sealed class Wheel(MapObjEvent map) : MapThing(map)
{
    private readonly List<(Transform Place, Riders Riders)> _platforms = [];
    private readonly List<Transform> _arms = [];
    private float _arm;

    public override void Begin(Transform? cause)
    {
        Map.bCheckAble = false;
        if (Map.Transform.ChildCount == 0 || Data.fMoveTime == 0) return;
        Map.IsRunning = true;
        Gather();
    }

    private void Gather()
    {
        if (_platforms.Count > 0) return;
        List<MutliAni> names = Map.Lists.listMutliAni;
        for (int i = Map.Transform.ChildCount - 1; i >= 0; i--)
            if (Map.Transform.Child(i) is var part && !names.Exists(n => n.aniName == part.SceneObject.Name)) _platforms.Add((part, new(part.SceneObject)));
        foreach (MutliAni name in names)
            if (name.nIntParam1 == 1 && Map.Transform.Find(name.aniName) is { } arm) _arms.Add(arm);
    }

    public override void Pass(StateText state)
    {
        Gather();
        state.Pass(_platforms, platform => platform.Place.LocalPosition = state.Pass(platform.Place.LocalPosition));
        _arm = state.Pass(_arm);
    }

    public override void Run()
    {
        float turn = 360 / Data.fMoveTime * Step * (Data.bLoop ? -1 : 1);
        foreach ((Transform place, Riders riders) in _platforms)
        {
            Vector3 before = place.LocalPosition, now = Turned(before, turn);
            place.LocalPosition = now;
            riders.Carry(now - before, null);
        }
        _arm = (_arm + turn) % 360;
        foreach (Transform arm in _arms) arm.LocalEuler = new(0, _arm, 0);
    }

    /// <summary>A place after so many degrees around the middle.</summary>
    internal static Vector3 Turned(Vector3 place, float degrees)
    {
        (float sin, float cos) = SteadyMath.SinCos(degrees * MathF.PI / 180);
        return place with { X = place.X * cos - place.Y * sin, Y = place.X * sin + place.Y * cos };
    }
}
