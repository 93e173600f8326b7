namespace Varno.Battle;

/// <summary>What one kind of map collision does to whoever touches it.</summary>
internal abstract class TouchThing(MapCollisionEvent map)
{
    protected const float Step = EventPointBase.Step;

    protected MapCollisionEvent Map { get; } = map;
    /// <summary>The boxes of its parts.</summary>
    protected List<BoxCollider2D> Solids { get; } = [];
    protected List<Transform> Places { get; } = [];

    /// <summary>The stage begins, and all parts are there.</summary>
    public virtual void Ready()
    {
        foreach (BoxCollider2D box in Map.SceneObject.GetAllBelow<BoxCollider2D>(includeOff: true))
        {
            if (box.SceneObject.Get<EventPointBase>() is not null) continue;
            Solids.Add(box);
            if (!Places.Contains(box.Transform)) Places.Add(box.Transform);
        }
    }

    /// <summary>Passes all that changes on it, for somebody who was away.</summary>
    public abstract void Pass(StateText state);

    /// <summary>A call has set it going.</summary>
    public virtual void Begin() { }
    /// <summary>Another call while it runs.</summary>
    public virtual void CallAgain(Transform? cause) { }
    public virtual void Run() { }

    public static TouchThing? Of(MapCollisionEvent map)
    {
        var settings = new SettingsText(map.Data.param_save);
        return (MapCollisionEnum)map.Data.mapEvent switch
        {
            MapCollisionEnum.COLLISION_TRACK => new Belt(map, settings),
            MapCollisionEnum.COLLISION_BUMPOBJ or MapCollisionEnum.COLLISION_BUMPOBJ2 => new Crusher(map, settings),
            MapCollisionEnum.COLLISION_DESTRUCTIBLE => new Breakable(map, settings),
            MapCollisionEnum.COLLISION_KICKOBJ => new Kicked(map, settings),
            MapCollisionEnum.COLLISION_QUICKSAND => new Quicksand(map, settings),
            _ => null,
        };
    }
}
