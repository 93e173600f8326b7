namespace Varno.Battle;

/// <summary>One piece of a map object, which can fade, break and come back.</summary>
internal sealed class Piece
{
    private readonly Wreck[] _looks;
    private readonly BoxCollider2D[] _boxes;

    public Piece(Transform place)
    {
        Place = place;
        _looks = [.. place.SceneObject.GetAllBelow<TileRenderer>().Select(look => look.SceneObject.GetOrAdd<Wreck>())];
        _boxes = [.. place.SceneObject.GetAllBelow<BoxCollider2D>(includeOff: true)];
    }

    /// <summary>All that hang below an event, but for those that its list names.</summary>
    public static Piece[] Of(MapObjEvent map) =>
        [.. Enumerable.Range(0, map.Transform.ChildCount).Select(map.Transform.Child).Where(c => !map.Lists.listMutliAni.Exists(n => n.aniName == c.SceneObject.Name)).Select(c => new Piece(c))];

    public Transform Place { get; }
    public bool IsBroken { get; private set; }

    /// <summary>It stops and carries others.</summary>
    public bool IsSolid
    {
        set
        {
            foreach (BoxCollider2D box in _boxes)
                if (box.ComponentEnabled != value) box.ComponentEnabled = value;
        }
    }

    /// <summary>What is left of its colours, up to 1.</summary>
    public void Fade(float left)
    {
        foreach (Wreck look in _looks) look.Fade(left);
    }

    public void Break()
    {
        (IsBroken, IsSolid) = (true, false);
        foreach (Wreck look in _looks) look.Break();
    }

    /// <summary>Broken or whole.</summary>
    public void Pass(StateText state)
    {
        if (state.Pass(IsBroken) is var broken && broken == IsBroken) return;
        if (broken) Break();
        else Mend();
    }

    /// <summary>As it was before it broke.</summary>
    public void Mend()
    {
        (IsBroken, IsSolid) = (false, true);
        foreach (Wreck look in _looks) look.Mend();
    }
}
