namespace Varno.Battle;

/// <summary>Walls for foes at both edges of the picture that a fight holds: whoever runs until a wall stops him stays in his fight. Whoever flies stays in it, below the portraits and buttons at its upper edge.</summary>
internal sealed class FightEdges(EnemyEventPoint fight)
{
    private const float Thick = 1, Above = 10, Portraits = 1.6f, Body = 1.2f, Tall = 2;

    private static readonly float[] Asides = [3, 1.5f, -1.5f];

    private readonly List<SceneObject> _walls = [];

    /// <summary>They stand as long as the fight goes on.</summary>
    public void Stand(bool on)
    {
        if (on && _walls.Count == 0 && Held() is { } range)
            foreach (float x in (ReadOnlySpan<float>)[range.fMin - Thick / 2, range.fMax + Thick / 2]) _walls.Add(Wall(x, range.fBtn, range.fTop + Above));
        foreach (SceneObject wall in _walls)
        {
            if (on && !wall.IsOn) Clear(wall.Transform.Position.X);
            wall.IsOn = on;
        }
    }

    /// <summary>Whoever stands where a wall comes gets out on the nearer side, unless ground is in his way there: inside it he would rise to its top.</summary>
    private static void Clear(float x)
    {
        foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
        {
            if (entry.mEnemy is not { InGame: true, Controller: var body } foe || foe is PhasedEnemy { ClingsOn: true } || (body.collisionMask & 1 << VarnoLayerManager.Instance.BlockEnemyLayer) == 0) continue;
            float off = body.GetNewNowBounds().Center.X - x, apart = MathF.CopySign((body.Collider2D.Bounds.Size.X + Thick) / 2, off);
            if (MathF.Abs(off) >= MathF.Abs(apart)) continue;
            VInt3 way = new(new Vector3(apart - off, 0, 0));
            body.AddLogicPosition(body.MeetsWall(way.x) ? new(new Vector3(-apart - off, 0, 0)) : way);
        }
    }

    /// <summary>He flies neither higher nor lower than one can see him, also when he comes to help in another fight. Those who cling stay where they hold on.</summary>
    public void Cover(EnemyControllerBase foe)
    {
        if (foe is PhasedEnemy { ClingsOn: true }) return;
        if (Held() is { } range) foe.Motion.Sky = (range.fBtn, range.fTop - Portraits);
        // A friend may be in a fight of his own, far away.
        else if (Fight.Now.IsHeld && Arena.Picture is var picture && foe.Controller.LogicPosition.vec3.X is var x && x > picture.Min.X && x < picture.Max.X) foe.Motion.Sky = (picture.Min.Y, picture.Max.Y - Portraits);
    }

    /// <summary>Nobody comes out of a hero, who would hide him, or inside a press or anything else that travels there, where he would get stuck and rise along its side: he comes a few steps nearer to the middle, or on a short floor at its other end.</summary>
    /// <param name="isTold">The host has seen to the heroes: here they may stand elsewhere.</param>
    public Vector3 Beside(EnemyControllerBase foe, Vector3 place, bool isTold)
    {
        if (foe is BossController or PhasedEnemy { ClingsOn: true } || Held() is not { } range) return place;
        bool isInside = IsInside(place);
        if (!isInside && (isTold || !IsTaken(place))) return place;
        float inward = MathF.CopySign(1, (range.fMin + range.fMax) / 2 - place.X);
        foreach (float aside in Asides)
        {
            Vector3 there = place with { X = place.X + aside * inward };
            var knee = new Vector2(place.X, place.Y + 0.5f);
            if (there.X > range.fMin + Body && there.X < range.fMax - Body && !IsTaken(there) && !IsInside(there) && Floor(there) is null == Floor(place) is null && (!IsCarried(there) || IsCarried(place))
                && (isInside || !Physics2D.Ray(knee, new(there.X > place.X ? 1 : -1, 0), MathF.Abs(aside), Layers.Mask("Block")).Found)) return there;
        }
        return place;

        bool IsInside(Vector3 at) => Fight.Now.Events.OfType<MapCollisionEvent>().Any(map => map.PressesAt(at)) || IsInTraveller(at, foe.Controller.Collider2D.Size.X);
        static bool IsInTraveller(Vector3 at, float width) =>
            Physics2D.Ray(new(at.X - width / 2, at.Y + 0.5f), Vector2.UnitX, width, Layers.Mask("Block")).Collider?.SceneObject.GetAbove<MapObjEvent>() is not null;
        static bool IsTaken(Vector3 at) => Fight.Now.Players.Exists(hero => hero.Hp > 0 && MathF.Abs(hero.Transform.Position.X - at.X) < Body && MathF.Abs(hero.Transform.Position.Y - at.Y) < Tall);
        static Collider2D? Floor(Vector3 at) => Street.Below(at, 1, 0.5f).Collider;
        // A lift that is level with the street would leave him in the air a moment later.
        static bool IsCarried(Vector3 at) => Floor(at)?.SceneObject.GetAbove<MapObjEvent>() is not null;
    }

    /// <summary>The range that the end of this fight opens.</summary>
    private LockRangeSL? Held() => !fight.Data.bUnLockRange || fight.Data.nUnlockRangeID == 0 ? null
        : Fight.Now.Events.OfType<LockRangeEvent>().FirstOrDefault(e => e.nSetID == fight.Data.nUnlockRangeID)?.Data;

    private SceneObject Wall(float x, float bottom, float top)
    {
        var wall = new SceneObject("edge") { Layer = VarnoLayerManager.Instance.BlockEnemyLayer };
        wall.Transform.SetParent(fight.Transform);
        wall.Transform.Position = new(x, (bottom + top) / 2, 0);
        wall.Add<BoxCollider2D>().Size = new(Thick, top - bottom);
        wall.IsOn = false;
        return wall;
    }
}
