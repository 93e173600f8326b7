namespace Varno.Battle;

/// <summary>How skills carry their hero along.</summary>
public abstract partial class HeroController
{
    internal const float RushSpeed = 4;
    private const float RushTime = 0.35f, ArmsLength = 2, Sight = 20, Low = 1, Sole = 0.1f, Ankle = 0.2f, Steep = 0.5f, Foot = 1.5f;

    private Vector3 _from, _way, _told;
    private int _marched;
    private bool _marchesOnStreet;
    private bool _isHeldUp, _hasArrived;
    private float _rushes;
    /// <summary>How far a leap still goes down.</summary>
    private float _down;

    protected static bool IsDuel => VarnoBattleServerManager.Instance.IsPvp;

    internal void BeginMarch()
    {
        const float First = 2;
        _way = Ahead;
        // One more comes before the first: it is for whoever stands right before him.
        (_from, _marched, _marchesOnStreet) = (Here + _way * First, -1, Grounded);
    }

    internal void March()
    {
        if (_marched >= Row.n_NUM_SHOOT) return;
        Vector3 at = _from + _way * (Row.f_DISTANCE * _marched++);
        if (_marchesOnStreet) _from.Y = at.Y = Street.Along(at, Row.f_DISTANCE);
        // The row ends at a wall. Its first one is for whoever stands between him and that.
        if (_marched > 0 && IsInWall(at)) _marched = Row.n_NUM_SHOOT;
        else ShootOne(at, _way);
    }

    /// <summary>What may break doesn't count: shots in there break it.</summary>
    private static bool IsInWall(Vector3 at) =>
        Physics2D.Ray(new(at.X, at.Y + HeroMovement.Height / 2), Vector2.UnitX, Sole, Layers.Mask("Block")) is { Found: true, Distance: 0 } inside && inside.Collider!.SceneObject.GetAbove<EventPointBase>() is null;

    internal void BeginRush(float faster, bool isLevel)
    {
        TakeOff();
        _met.Forget();
        (_from, _way, _isHeldUp, _hasArrived, _rushes) = (Here, isLevel ? Ahead : Hero.ShootDirection with { Z = 0 }, false, false, faster);
        _way = _way == default ? Ahead : Vector3.Normalize(_way);
        // Whoever stands on the same street is met there, however tall.
        if (_way.Y > 0 && IsInTheWay(Middle.Y) && IsLevel(Hero.IAimTargetLogicUpdate!.AimPosition.X - Here.X)) _way = Ahead;
    }

    /// <summary>He stands on a street that goes on so far without a step up.</summary>
    private bool IsLevel(float way) => Grounded && !PlayerAutoAimSystem.IsHidden(new(Here.X, Here.Y + Ankle), new(way, 0));

    /// <summary>His last step is as long as what is left.</summary>
    internal void Rush()
    {
        // An edge has held him up: from there it is another way.
        bool isHeldUp = _way.X > 0 ? Hero.Controller.Collisions.right : Hero.Controller.Collisions.left;
        if (_isHeldUp && !isHeldUp && Hero is { UseAutoAim: true, IAimTargetLogicUpdate: { } target } && (target.AimPosition - Middle) with { Z = 0 } is var way && way.X * _way.X > 0) _way = Vector3.Normalize(way);
        _isHeldUp = isHeldUp;
        // Whoever is below his ledge is met there. Above a pit he stays over him, and on his ferry, which holds his feet.
        Vector3? low = _way.Y < 0 ? Below : null;
        // Only the ledge on which he stands lets him through: as fast as he is, he would go through the next one, too.
        Hero.Controller.JumpThrough = false;
        if (Hero.refRideBaseObj is null && Hero.Controller.Collisions.JSB_below && low is { } place) DropTo(place);
        bool isAbove = low is { X: var x } && Hero.IsInGround() && (x - Here.X) * _way.X <= 0;
        // Another player's hero stands as soon as that one's word says so: whom he has felled there may be gone here before he comes, and he would run on, and be fetched back in each tick.
        bool stands = !Hero.IsLocalPlayer && Passed > 2 && Hero.vLastMovePt == _told;
        _told = Hero.vLastMovePt;
        float speed = stands ? 0 : Math.Min(_rushes * Motion.DashSpeed, 1000 * Left / GameLogicUpdateManager.m_fFrameLen);
        Hero.SetSpeed(isAbove ? 0 : (int)(_way.X * speed), (int)(_way.Y * speed));
        TurnTrail();
    }

    /// <summary>Where he aims when that is lower than his feet, or steeply down by hand.</summary>
    private Vector3? Below => !Hero.UseAutoAim ? _way.Y < -Steep ? Here + Foot * _way : null : Hero.IAimTargetLogicUpdate is { AimPosition: var at } && at.Y < Here.Y ? at : null;

    private float Left => Math.Max(0, Row.f_DISTANCE - Vector3.Distance(_from, Here));

    /// <summary>Near enough to strike, and not above or below. Whoever is large is near as soon as his side is.</summary>
    internal bool IsThere => Find(Row.f_DISTANCE) is { } target && (target.AimPosition - Middle is var way && new Vector2(way.X, way.Y).Length() < ArmsLength && MathF.Abs(way.Y) < Low
        || BodyAt(Middle.Y, target) is { } body && MathF.Abs(way.X) - body.Size.X / 2 < ArmsLength - HeroMovement.Width / 2);

    /// <summary>A rush is over: he has come as far as it reaches.</summary>
    protected internal bool HasArrived => Passed * GameLogicUpdateManager.m_fFrameLen > RushTime || Left < 0.1f;

    /// <summary>Asked once a tick: he had arrived by the last one. Only then it is known whom his body has met where his way ends.</summary>
    internal bool HasStopped()
    {
        bool had = _hasArrived;
        _hasArrived = HasArrived;
        return had;
    }

    /// <summary>A rush has come to whom he aims at: another tick would take him farther away. If it has felled him, it ends there, unless somebody else is ahead. Above a pit it goes on, but not while a foot is still over its edge.</summary>
    protected bool HasReached => (IsOverStreet(-1) || IsOverStreet(1)) && (Hero.IAimTargetLogicUpdate is { } target && Vector3.Dot(target.AimPosition - _from, _way) > 0
        ? Vector3.Dot(target.AimPosition - Middle, _way) <= _rushes * Motion.DashSpeed / 1000 * GameLogicUpdateManager.m_fFrameLen / 2
        : HasMet && !HasCaught);

    /// <summary>There is ground below his left foot, or his right one.</summary>
    private bool IsOverStreet(int side) => HasStreet(Here + new Vector3(side * (HeroMovement.Width / 2 - Sole), 0, 0), Street.HighestJump);

    /// <summary>Whoever would strike from above a pit at somebody on its edge stands there, too, and so does whoever would sink through that one's ledge.</summary>
    protected void GainEdge() => GainEdge(HasMet ? Caught : IsThere ? Find(Row.f_DISTANCE)?.AimPosition : null);

    /// <param name="whom">Where that one is, or was when he was felled.</param>
    private void GainEdge(Vector3? whom)
    {
        bool sinks = Physics2D.Ray(new(Here.X, Here.Y + Sole), -Vector2.UnitY, Sole, Layers.Mask("SemiBlock")) is { Found: true, Distance: < 0.8f * Sole };
        if (HasStreet(Here, Low) && !sinks || whom is not { } at) return;
        Vector3 edge = Here with { Y = Street.Under(at).Y };
        if (MathF.Abs(edge.Y - Here.Y) > Low) return;
        while ((at.X - edge.X) * Ahead.X > 0 && !HasStreet(edge, 0)) edge.X += Sole * Ahead.X;
        if (HasStreet(edge, 0) && !PlayerAutoAimSystem.IsHidden(new(Middle.X, Middle.Y), new(edge.X - Here.X, edge.Y - Here.Y))) Hero.Controller.SetLogicPosition(new(edge));
    }

    /// <summary>Whoever has met somebody may have flown on past him: he stands so far before that one, or higher where their slope begins. If there was a pit, he stays on this side of it, and so he does at a wall. Above a pit he goes on to the edge on which that one stands.</summary>
    /// <param name="whom">Where that one is, if his body hasn't met him.</param>
    protected void StepBack(float before, Vector3? whom = null)
    {
        const float foot = HeroMovement.Width / 2;
        if (whom is null && !HasMet) return;
        Vector3 here = Here;
        bool stands = HasStreet(here, 0);
        for (float x = (whom ?? Caught).X - before * Ahead.X; (here.X - x) * Ahead.X is > Sole and var back; x += Sole * Ahead.X)
        {
            if (stands && !HasStreet(here with { X = x }, back) || Hero.Controller.MeetsWall((int)(1000 * (x - here.X)))) continue;
            float slope = Math.Max(Street.Along(here with { X = x - foot }, back), Street.Along(here with { X = x + foot }, back));
            // What lies above his head is no slope.
            if (slope < here.Y || PlayerAutoAimSystem.IsHidden(new(here.X, here.Y + HeroMovement.Height), new(x - here.X, slope - here.Y))) slope = here.Y;
            Hero.Controller.SetLogicPosition(new(here with { X = x, Y = slope }));
            break;
        }
        GainEdge(whom ?? Caught);
    }

    /// <summary>There is something to stand on, no lower than that. On a slope only one foot touches it.</summary>
    private static bool HasStreet(Vector3 at, float lower) => Street.Below(at, lower + HeroMovement.Width / 2 + 2 * Sole, Sole).Found;

    internal void TakeOff()
    {
        Hero.IgnoreGravity = true;
    }

    internal void Fly(float ahead, float up) => Hero.SetSpeed((int)Hero.direction * (int)(1000 * ahead), (int)(1000 * up));

    internal void Stop() => Hero.SetSpeed(0, 0);

    /// <summary>Slower and slower, also where the street has ended.</summary>
    internal void SlideOut(float seconds)
    {
        if (!Hero.IsInGround()) Hero.IgnoreGravity = true;
        Hero.SetSpeed((int)((int)Hero.direction * Motion.WalkSpeed * Math.Max(0, 1 - Passed * GameLogicUpdateManager.m_fFrameLen / seconds)), 0);
    }

    /// <summary>Whoever has rushed through the air and met nobody flies on a little.</summary>
    protected void GlideOn()
    {
        if (!HasMet && !Hero.IsInGround()) Hero.SetHorizontalSpeed((int)Hero.direction * Motion.WalkSpeed);
    }

    /// <summary>And comes to rest where he lands.</summary>
    protected void Alight()
    {
        if (Grounded) Hero.SetHorizontalSpeed(0);
    }

    /// <summary>One step to his target, or toward it as far as the skill reaches. In a duel he is there at once, if he sees it; else he stays.</summary>
    internal void CloseIn(bool anywhere)
    {
        VarnoCharacter hero = Hero;
        float reach = Row.f_DISTANCE;
        IAimTarget? target = Find(anywhere ? Math.Max(reach, Sight) : reach) ?? (IsDuel ? null : hero.PlayerAutoAimSystem?.AutoAimTarget);
        Vector3 way = target is null ? Ahead * reach : WayTo(target);
        bool isSeen = target is not null && (anywhere || way.Length() <= reach) && VarnoBattleUtility.IsInsideScreen(target.AimPosition);
        Leap(way.Length() > reach ? way * (reach / way.Length()) : way, way, isSeen);
    }

    /// <summary>Whether the step is over; if not, its second half begins.</summary>
    internal bool HasLeapt()
    {
        if (_down == 0) return true;
        Jolt(0, _down);
        _down = 0;
        return false;
    }

    /// <summary>A rush or a leap is over: he stops, and ledges hold him again.</summary>
    internal void EndMove()
    {
        Stop();
        // No ledge has stopped him on his way down: a lift may have come up to him meanwhile.
        if (Hero.Controller.JumpThrough && Street.Under(Here) is var street && street.Y > Here.Y) Hero.Controller.SetLogicPosition(new(street));
        Hero.Controller.JumpThrough = false;
        _down = 0;
    }

    /// <summary>No ledge holds him up on his way to that place, unless there is a pit below, or it would lead him out of the picture.</summary>
    private void DropTo(Vector3 place)
    {
        if (Street.Under(place).Y >= place.Y || LockRangeEvent.EndsBelow(Here)) return;
        Hero.Controller.JumpThrough = true;
        Hero.Controller.Collisions.below = Hero.Controller.Collisions.JSB_below = false;
    }

    /// <summary>So far in one tick.</summary>
    private void Jolt(float ahead, float up) => Hero.SetSpeed((int)(1000 * ahead / GameLogicUpdateManager.m_fFrameLen), (int)(1000 * up / GameLogicUpdateManager.m_fFrameLen));

    /// <summary>One step to whoever bears his mark, wherever that is; other devices are told where he is. With nobody left he stays where he is.</summary>
    protected void GoToMarked()
    {
        Vector3 way = _mark.Take() is { } bearer ? WayTo(bearer) : default;
        Leap(way, way, true);
    }

    /// <summary>The middles meet, but he doesn't go lower than the street on which the other one stands.</summary>
    private Vector3 WayTo(IAimTarget who)
    {
        Vector3 at = who.AimPosition, street = Street.Under(at), way = (at - Middle) with { Z = 0 };
        if (street.Y < at.Y) way.Y = MathF.Max(way.Y, street.Y - Here.Y);
        // Whoever is a little taller is struck from the ground.
        return way.Y is > 0 and < 1.2f && IsLevel(way.X) ? way with { Y = 0 } : way;
    }

    /// <summary>How high he has to go first, where a step or a block between them would stop him. 0 if nothing does, or if no way leads over it.</summary>
    private float Over(Vector3 way)
    {
        const float Higher = 0.25f;
        float least = Math.Max(0, way.Y);
        for (float rise = least; rise < Street.HighestJump && HasRoom(rise); rise += Higher)
            if (!IsBlocked(Ankle + rise) && !IsBlocked(HeroMovement.Height + rise)) return rise > least ? rise + Ankle + Sole : 0;
        return 0;

        bool IsBlocked(float height) => PlayerAutoAimSystem.IsHidden(new(Here.X, Here.Y + height), new(way.X, 0));
    }

    /// <summary>No ceiling is in his way up.</summary>
    private bool HasRoom(float rise) => !Physics2D.Ray(new(Middle.X, Middle.Y), Vector2.UnitY, rise + Low, Layers.Mask("Block")).Found;

    /// <summary>So far from here, at once.</summary>
    private void Appear(Vector3 way) => Hero.Controller.SetLogicPosition(new VInt3(Here + way));

    /// <param name="reaches">Somebody is there, and he can come to him.</param>
    private void Leap(Vector3 step, Vector3 duel, bool reaches)
    {
        VarnoCharacter hero = Hero;
        hero.IgnoreGravity = true;
        if (duel.X != 0) hero.direction = duel.X > 0 ? CharacterDirection.RIGHT : CharacterDirection.LEFT;
        hero.UpdateDirection();
        if (!IsDuel)
        {
            if (reaches && hero is { IsLocalPlayer: true, refRideBaseObj: null } && Over(step) is > 0 and var over)
            {
                Appear(new(0, over, 0));
                _down = step.Y -= over;
                DropTo(Middle + step);
            }
            else if (step.Y < -Low)
            {
                // He drops through ledges, but from solid ground he goes across first.
                if (Grounded && !hero.Controller.Collisions.JSB_below) _down = step.Y;
                DropTo(Middle + step);
            }
            // A step or a block would stop him on a slanting way: he goes up first.
            else if (step.Y > 0 && hero.IsLocalPlayer && HasRoom(step.Y))
            {
                Appear(new(0, step.Y, 0));
                step.Y = 0;
            }
            Jolt(step.X, step.Y - _down);
        }
        else if (reaches && hero.IsLocalPlayer)
        {
            Appear(duel);
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_CAMERA_FOCUS, new EventManager.StageCameraFocus { bLock = true, bRightNow = true });
        }
    }
}
