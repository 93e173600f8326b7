namespace Varno.Battle;

/// <summary>One piece of a map object, which can fade, break and come back.</summary>
internal sealed class Piece
{
    private readonly Wreck[] _looks;
    private readonly BoxCollider2D[] _boxes;
    /// <summary>What it lights in a dark room.</summary>
    private readonly SpriteMask[] _lights;
    /// <summary>Seconds until it breaks; 0 while nothing is wrong with it.</summary>
    private float _holds;

    public Piece(Transform place)
    {
        Place = place;
        _looks = [.. place.SceneObject.GetAllBelow<TileRenderer>().Select(look => look.SceneObject.GetOrAdd<Wreck>())];
        _boxes = [.. place.SceneObject.GetAllBelow<BoxCollider2D>(includeOff: true)];
        _lights = place.SceneObject.GetAllBelow<SpriteMask>(includeOff: true);
    }

    /// <summary>All that hang below an event, but for those that its list names.</summary>
    public static Piece[] Of(MapObjEvent map) =>
        [.. Enumerable.Range(0, map.Transform.ChildCount).Select(map.Transform.Child).Where(c => !map.Lists.listMutliAni.Exists(n => n.aniName == c.SceneObject.Name)).Select(c => new Piece(c))];

    public Transform Place { get; }
    public bool IsBroken { get; private set; }
    /// <summary>It is broken, or will be in a moment.</summary>
    public bool IsLost => IsBroken || _holds > 0;

    /// <summary>It stops and carries others.</summary>
    public bool IsSolid
    {
        set
        {
            foreach (BoxCollider2D box in _boxes)
                if (box.ComponentEnabled != value) box.ComponentEnabled = value;
        }
    }

    /// <summary>What is left of its colours and its light, up to 1.</summary>
    public void Fade(float left)
    {
        foreach (SpriteMask light in _lights) light.Transform.LocalScale = new(left);
        foreach (Wreck look in _looks) look.Fade(left);
    }

    /// <summary>It carries for so long.</summary>
    public void Crack(float seconds)
    {
        _holds = seconds;
        foreach (Wreck look in _looks) look.Crack();
    }

    /// <summary>Once a step. True when it breaks.</summary>
    public bool GivesWay(float step)
    {
        if (_holds <= 0 || (_holds -= step) > 0) return false;
        Break();
        return true;
    }

    private void Break()
    {
        (IsBroken, IsSolid, _holds) = (true, false, 0);
        foreach (Wreck look in _looks) look.Break();
    }

    /// <summary>Whole, cracked or broken.</summary>
    public void Pass(StateText state)
    {
        (bool broken, float holds) = (state.Pass(IsBroken), state.Pass(_holds));
        if (!state.IsTold) return;
        if (broken && !IsBroken) Break();
        else if (!broken && IsBroken) Mend();
        if (holds > 0) Crack(holds);
    }

    /// <summary>As it was before it broke.</summary>
    public void Mend()
    {
        (IsBroken, IsSolid, _holds) = (false, true, 0);
        foreach (Wreck look in _looks) look.Mend();
    }
}
