namespace Varno.Battle;

/// <summary>Takes along whoever stands on something that moves, and pushes whoever is in its way.</summary>
public sealed class Riders(SceneObject whole)
{
    private const float Touch = 0.1f, Near = 2, Skin = 0.016f, Step = 0.25f, Waist = 1.1f;
    private static readonly Vector2[] Holds = [-Vector2.UnitY, Vector2.UnitY, -Vector2.UnitX, Vector2.UnitX];

    /// <summary>Foes don't survive being crushed, and a hero who can get out past it is hurt but needn't come back.</summary>
    public bool IsHeavy { get; init; }
    /// <summary>It moves once a tick, and those whom it takes along are drawn on their way as ever.</summary>
    public bool ByTicks { get; init; }
    /// <summary>Whoever goes up at its very end, with a shoulder below a ceiling that begins there, comes in from below it and rides on.</summary>
    public bool DrawsIn { get; init; }

    private readonly List<Transform> _solids = [];
    private Collider2D[] _parts = [];

    /// <summary>All its solids.</summary>
    internal Bounds Box()
    {
        if (_parts.Length == 0)
        {
            _parts = [.. whole.GetAllBelow<Collider2D>(includeOff: true).Where(part => !part.IsTrigger)];
            foreach (Collider2D part in _parts) _solids.Add(part.Transform);
        }
        if (_parts.Length == 0) return default;
        (Vector3 min, Vector3 max) = (new(float.MaxValue), new(float.MinValue));
        foreach (Collider2D part in _parts)
        {
            Bounds one = part.Bounds;
            (min, max) = (Vector3.Min(min, one.Min), Vector3.Max(max, one.Max));
        }
        return Bounds.Between(min, max);
    }

    /// <summary>After the solids have moved. Whoever is between them and a wall gets out beside them, or is brought back. With a skill, even 0, he is hurt by it, and always brought back.</summary>
    public void Carry(Vector3 way, int? crush)
    {
        Bounds box = Box();
        if (_parts.Length == 0 || way == Vector3.Zero) return;
        List<VarnoCharacter> players = Fight.Now.Players;
        for (int i = players.Count - 1; i >= 0; i--)
        {
            VarnoCharacter hero = players[i];
            // A deck that flies with him is pushed, and he with it. It doesn't push itself.
            RideBaseObj? deck = hero.refRideBaseObj is { HoldsFeet: true } ? hero.refRideBaseObj : null;
            Controller2D body = deck is not null && !whole.Transform.IsBelow(deck.Transform) ? deck.Controller : hero.Legs;
            VInt3 before = body.LogicPosition;
            if (DrawsIn && crush is null && way is { X: 0, Y: > 0 } && body == hero.Legs) DrawIn(hero, way);
            bool isStopped = Move(body, box, way);
            if (body != hero.Legs) Take(hero.Controller, (body.LogicPosition - before).vec3);
            // Whoever stands on it and meets a wall only stays behind.
            if (!isStopped || !IsInside(body)) continue;
            if (crush is not { } skill)
            {
                if (!GetsOut(hero, body, way)) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_REBORNEVENT, hero, hero.Transform.Position);
                continue;
            }
            if (!IsHeavy && way.X != 0 && GetsDown(hero, body, way)) continue;
            if (hero is { UsingVehicle: true, refRideBaseObj: { } ride }) ride.PlayerDead();
            else GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_SKILL_ATK_TARGET, new EventManager.StageSkillAtkTargetParam { tTrans = hero.Transform, nSkillID = skill, bAtkNoCast = true });
            if (!IsHeavy || !GetsOut(hero, body, way)) GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_REBORNEVENT, hero, hero.Transform.Position);
        }
        List<StageUpdate.EnemyCtrlID> foes = Fight.Now.Foes;
        for (int i = foes.Count - 1; i >= 0; i--)
        {
            if (foes[i].mEnemy is not { InGame: true } foe || whole.Transform.IsBelow(foe.Transform) || !Move(foe.Controller, box, way) || !IsInside(foe.Controller)) continue;
            if (!IsHeavy && crush is null) GetsOut(foe.Controller, way);
            else if (foe.CanBeCrushed) Weight.Crush(foe);
        }
        List<StageObjBase> others = Fight.Now.Others;
        for (int i = others.Count - 1; i >= 0; i--)
        {
            // An empty machine stands there like anybody else.
            if (others[i] is RideBaseObj { StandsAlone: true } ride && Move(ride.Controller, box, way) && IsInside(ride.Controller)) GetsOut(ride.Controller, way);
            if (others[i] is not PetControllerBase pet) continue;
            if (pet.Ground is { } ground && Bears(ground + way)) pet.TakeAlong(way);
            // Companions have no way out.
            else if (IsHeavy && crush is not null && pet.Owner.IsLocalPlayer && StageResManager.CheckBoundsContainNoZEffect(box, pet.Place)) pet.Leave();
        }
        foreach (BulletBase shot in Fight.Now.Bullets)
            if (shot is CollideBullet { Ground: { } ground } area && Bears(ground + way)) area.Transform.Position += way;
    }

    /// <summary>Whoever stands in the hole where it has come to rest, with its floor at his waist, gets up on it.</summary>
    internal void TakeUp()
    {
        Box();
        foreach (VarnoCharacter hero in Fight.Now.Players)
            if (hero is { Hp: > 0, UsingVehicle: false }) TakeUp(hero.Legs);
        foreach (StageUpdate.EnemyCtrlID foe in Fight.Now.Foes)
            if (foe.mEnemy is { InGame: true }) TakeUp(foe.mEnemy.Controller);
    }

    private void TakeUp(Controller2D body)
    {
        if (!body.Collisions.below) return;
        Vector3 feet = body.LogicPosition.vec3, seen = body.Seen;
        float up = 0;
        foreach (Collider2D part in _parts)
            if (part.ComponentEnabled && (1 << part.SceneObject.Layer & body.collisionMaskThrough) != 0 && part.Bounds is var box && feet.X > box.Min.X && feet.X < box.Max.X)
                up = Math.Max(up, box.Max.Y - feet.Y);
        if (up is <= Touch or >= Waist || StageResManager.ObjMoveCollisionWithBoxCheck(body, Vector2.UnitY, up, body.collisionMask, _solids).Found) return;
        Take(body, new(0, up + Skin, 0));
        body.SlideFrom(seen);
    }

    /// <summary>Something else bears him, too.</summary>
    internal bool StandsBeside(Controller2D body) =>
        StageResManager.ObjMoveCollisionWithBoxCheck(body, -Vector2.UnitY, Touch, body.collisionMask | body.collisionMaskThrough, _solids).Found;

    /// <summary>One of its solids is right below that place.</summary>
    private bool Bears(Vector3 feet)
    {
        foreach (Collider2D part in _parts)
            if (part.ComponentEnabled && part.Bounds is var box && feet.X > box.Min.X && feet.X < box.Max.X && MathF.Abs(feet.Y - box.Max.Y) < Touch) return true;
        return false;
    }

    private bool IsInside(Controller2D body) => Around(body) is not null;

    /// <summary>The solid that he is in.</summary>
    private Collider2D? Around(Controller2D body)
    {
        Bounds own = body.GetNewNowBounds();
        foreach (Collider2D part in _parts)
            if (part.ComponentEnabled && (1 << part.SceneObject.Layer & body.collisionMask) != 0 && StageResManager.CheckBoundsIntersectNoZEffect(own, part.Bounds)) return part;
        return null;
    }

    /// <summary>Across its way. From what comes aslant he gets up on it or, below a ledge, out beside it.</summary>
    private bool GetsOut(Controller2D body, Vector3 way) =>
        Around(body) is not { } part || part is BoxCollider2D box && (way.X != 0 && body.CheckCanMovePositionY(box) || way.Y != 0 && (body.CheckCanMovePositionX(box) || way.Y > 0 && SlipsOff(body, box)));

    /// <summary>Where the ceiling has a hole for what rises, there is room beside that only farther down.</summary>
    private bool SlipsOff(Controller2D body, BoxCollider2D box)
    {
        VInt3 before = body.LogicPosition;
        while (body.GetNewNowBounds().Max.Y > box.Bounds.Min.Y)
        {
            Take(body, new(0, -Step, 0));
            if (body.CheckCanMovePositionX(box)) return true;
        }
        Take(body, (before - body.LogicPosition).vec3);
        return false;
    }

    /// <summary>With his feet in a hole already he gets down into it. Whoever stands on a floor would only get up on top.</summary>
    private bool GetsDown(VarnoCharacter hero, Controller2D body, Vector3 way)
    {
        float feet = body.LogicPosition.vec3.Y;
        return Around(body) is { } above && feet < above.Bounds.Min.Y && GetsOut(hero, body, way) && body.LogicPosition.vec3.Y < feet;
    }

    /// <summary>Whatever flies with him may be wide, and would come back to him from there.</summary>
    private bool GetsOut(VarnoCharacter hero, Controller2D body, Vector3 way)
    {
        if (!GetsOut(body, way)) return false;
        if (body != hero.Legs) hero.Controller.SetLogicPosition(body.LogicPosition);
        return true;
    }

    /// <summary>At most half of his width, to where there is room and it still bears him. Whoever is walking off there isn't held.</summary>
    private void DrawIn(VarnoCharacter hero, Vector3 way)
    {
        Controller2D body = hero.Legs;
        Vector3 feet = body.LogicPosition.vec3 + way, seen = body.Seen;
        if (!Bears(feet) || StageResManager.ObjMoveCollisionWithBoxCheck(body, Vector2.UnitY, way.Y, body.collisionMask, _solids).Collider is not { } ceiling) return;
        Bounds own = body.GetNewNowBounds(), above = ceiling.Bounds;
        float left = own.Max.X - above.Min.X, right = above.Max.X - own.Min.X, length = Math.Min(left, right);
        if (length > own.Size.X / 2) return;
        Vector2 toward = left < right ? -Vector2.UnitX : Vector2.UnitX;
        // The whole body comes out, not only the box that feels.
        var aside = new Vector3(toward * (length + 2 * Skin), 0);
        if (hero.Velocity.x * toward.X < 0 || !Bears(feet + aside) || StageResManager.ObjMoveCollisionWithBoxCheck(body, toward, aside.Length(), body.collisionMask).Found
            || StageResManager.ObjMoveCollisionWithBoxCheck(body, Vector2.UnitY, way.Y, body.collisionMask, _solids, null, aside).Found) return;
        Take(body, aside);
        body.SlideFrom(seen);
    }

    /// <summary>True when something stops it while it has to move.</summary>
    private bool Move(Controller2D body, in Bounds box, Vector3 way)
    {
        Vector3 at = body.LogicPosition.vec3, size = body.Collider2D.Bounds.Size * Near;
        if (at.X < box.Min.X - size.X || at.X > box.Max.X + size.X || at.Y < box.Min.Y - size.Y || at.Y > box.Max.Y + size.Y) return false;
        var flat = new Vector2(way.X, way.Y);
        float length = flat.Length();
        Vector2 toward = flat / length;
        int mask = body.collisionMask | body.collisionMaskThrough;
        if (!IsHeld(body, way, mask))
        {
            // The solids have moved already: whoever is in them now is in the way.
            float reach = length + 2 * Skin;
            Hit2D met = StageResManager.ObjMoveCollisionWithBoxCheck(body, -toward, reach, toward.Y > 0 ? mask : body.collisionMask, null, _solids, new(toward * reach, 0));
            // Whoever is behind it isn't in its way.
            if (!met.Found || way.X != 0 && IsAround(body, way, met.Collider!)
                || Vector2.Dot(new Vector2(at.X, at.Y + size.Y / (2 * Near)) - new Vector2(met.Collider!.Bounds.Center.X, met.Collider.Bounds.Center.Y), toward) <= 0) return false;
            // The whole body comes out, not only the box that feels.
            length = reach - met.Distance + Skin;
        }
        Hit2D wall = StageResManager.ObjMoveCollisionWithBoxCheck(body, toward, length, body.collisionMask, _solids);
        Hit2D end = wall;
        // Who stands on a ledge with one foot stays there.
        if (!wall.Found && toward.Y < 0) end = StageResManager.ObjMoveCollisionWithBoxCheck(body, toward, length, body.collisionMaskThrough, _solids);
        // The box that feels is a skin's width smaller than the body, which must not get into the wall.
        Take(body, new(toward * (end.Found ? Math.Max(0, end.Distance - Skin) : length), 0));
        return wall.Found;
    }

    /// <summary>Stands where the solid was a moment ago, or clings to it.</summary>
    private bool IsHeld(Controller2D body, Vector3 way, int mask)
    {
        for (int i = 0; i < (body.UseSticky ? Holds.Length : 1); i++)
            if (StageResManager.ObjMoveCollisionWithBoxCheck(body, Holds[i], Touch, mask, null, _solids, way) is { Found: true } hit && !IsAround(body, way, hit.Collider!)) return true;
        return false;
    }

    /// <summary>A deck that goes by around the body of somebody who stands on the floor neither takes him along nor pushes him aside.</summary>
    private bool IsAround(Controller2D body, Vector3 way, Collider2D deck) =>
        (1 << deck.SceneObject.Layer & body.collisionMask) == 0 && body.LogicPosition.vec3.Y + way.Y < deck.Bounds.Max.Y - Step && StandsBeside(body);

    private void Take(Controller2D body, Vector3 way)
    {
        if (ByTicks)
        {
            body.TakeAlong(new(way));
            return;
        }
        body.AddLogicPosition(new VInt3(way));
        body.Transform.LocalPosition += way;
    }
}
