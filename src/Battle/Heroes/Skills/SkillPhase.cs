using static Varno.Battle.HumanBase;

namespace Varno.Battle;

/// <summary>
/// Keys that end a skill early: left and right, any but the skill's own, any at all, or those for which he would lower his guard.
/// Whoever holds one from before ends it, too, but for the skill's own key and, if he crouches, DOWN. Of fresh keys only left and right count when held, and not while he holds DOWN.
/// </summary>
public enum BreakBy { Ways, OtherKeys, AnyKey, FreshKeys }

/// <summary>When a skill is paid for: with its first shot or blow, as it starts, when its hero says so or else when the step that it opens is closed, used or not.</summary>
public enum Cost { AtShot, AtStart, ByHand }

/// <summary>One phase of a hero's skill. Times are seconds from its start; without an end it lasts until its clip has played.</summary>
public sealed class SkillPhase
{
    internal HeroController Owner = null!;
    internal int Slot, Status;
    internal AnimateId Crouch, Stand, Air;
    internal int Ending = -1, BreaksFrom = int.MaxValue;
    internal Action? Starting, Ticking, Finishing;
    internal Func<bool>? Over, Wanted;
    internal SceneObject[] Held = [];
    internal readonly List<(int Tick, float Part, Action Do)> Events = [];
    internal bool AimsFirst, AimsLast, Seeks, FollowsDash, KeepsSide, LooksBack, NeedsGround, Falls;
    /// <summary>Nothing has been said of its motion.</summary>
    internal bool IsPlain;
    internal BreakBy BrokenBy;
    internal bool BreaksAlone;
    internal Cost Cost;
    internal float Pause;
    internal Action<StageObjBase, Collider2D>? Striking;
    internal Action? Parried;
    internal SkillPhase? Following;

    private static int TicksOf(float seconds) => (int)(seconds / GameLogicUpdateManager.m_fFrameLen);

    /// <summary>He turns to his target first, and points at it.</summary>
    /// <param name="inReach">His weapon may aim at somebody farther away than the skill reaches. Then he turns to whoever isn't.</param>
    public SkillPhase Aims(bool inReach = false)
    {
        (AimsFirst, Seeks) = (true, inReach);
        return this;
    }

    /// <summary>The same, but out of a dash it goes on where that went.</summary>
    public SkillPhase AimsUnlessDashing()
    {
        FollowsDash = true;
        return Aims();
    }

    /// <summary>If his target has got behind him while he drew back, he turns round to it before he acts. Whoever shoots where he points does so anyway.</summary>
    public SkillPhase AimsAnew()
    {
        AimsLast = true;
        return this;
    }

    /// <summary>He doesn't turn round, wherever the shot goes.</summary>
    public SkillPhase KeepsFacing()
    {
        KeepsSide = true;
        return this;
    }

    /// <summary>The same, and whoever backs off from somebody whom he shoots at strikes that one: he looks there.</summary>
    public SkillPhase KeepsLooking()
    {
        LooksBack = true;
        return KeepsFacing();
    }

    /// <summary>It can't begin in the air.</summary>
    public SkillPhase OnGround()
    {
        NeedsGround = true;
        return this;
    }

    /// <summary>In the air he doesn't hang still.</summary>
    public SkillPhase KeepsFalling()
    {
        Falls = true;
        return this;
    }

    public SkillPhase Pays(Cost cost)
    {
        Cost = cost;
        return this;
    }

    /// <summary>Numbers of the motions, crouching, standing and in the air.</summary>
    public SkillPhase Clips(AnimateId crouch, AnimateId stand, AnimateId air)
    {
        (Crouch, Stand, Air, IsPlain) = (crouch, stand, air, false);
        return this;
    }

    /// <inheritdoc cref="Clips(AnimateId, AnimateId, AnimateId)"/>
    public SkillPhase Clips(int crouch, int stand, int air) => Clips((AnimateId)crouch, (AnimateId)stand, (AnimateId)air);

    /// <summary>Plays a clip of his own, whatever he stood like, and CLIP_jump in the air if there is one.</summary>
    public SkillPhase Plays(string clip)
    {
        AnimateId number = Owner.NumberOf(clip);
        return Clips(number, number, Owner.Knows(clip + "_jump") ? Owner.NumberOf(clip + "_jump") : number);
    }

    /// <summary>The same with clips that point where he aims: CLIP_stand_up, CLIP_stand_mid and CLIP_stand_down, and CLIP_jump alike. Without CLIP_crouch he stands up for it.</summary>
    public SkillPhase PlaysAimed(string clip)
    {
        AnimateId stand = Owner.AimedNumberOf(clip + "_stand");
        return Clips(Owner.Knows(clip + "_crouch_mid") ? Owner.AimedNumberOf(clip + "_crouch") : stand, stand, Owner.AimedNumberOf(clip + "_jump"));
    }

    /// <summary>Whoever aims and says no more points there with his arm, and draws it back first if there is time.</summary>
    internal void PointIfPlain()
    {
        if (IsPlain && AimsFirst && !KeepsSide) PlaysAimed(Events.Exists(static act => act is { Tick: 0, Part: 0 }) ? "snap" : "skill");
    }

    /// <summary>Nodes of his model that are off otherwise are on in this phase, and in those after it until one says what else he holds.</summary>
    public SkillPhase Holds(params string[] nodes)
    {
        Held = [.. from node in nodes select Owner.Transform.FindDeep(node)?.SceneObject into held where held is not null select held];
        return this;
    }

    public SkillPhase Starts(Action action)
    {
        Starting += action;
        return this;
    }

    /// <summary>He begins with the line that he has for the skill.</summary>
    public SkillPhase Speaks() => Starts(() => Owner.Says(Slot));

    /// <summary>In every tick.</summary>
    public SkillPhase Each(Action action)
    {
        Ticking += action;
        return this;
    }

    /// <summary>As it starts, and in every tick.</summary>
    public SkillPhase Always(Action action) => Starts(action).Each(action);

    /// <summary>Once, unless it has ended by then.</summary>
    public SkillPhase After(float seconds, Action action)
    {
        Events.Add((TicksOf(seconds), 0, action));
        return this;
    }

    /// <summary>Once, when the clip is past that part of itself.</summary>
    public SkillPhase At(float part, Action action)
    {
        Events.Add((0, part, action));
        return this;
    }

    /// <summary>From then on a held key ends the whole skill.</summary>
    public SkillPhase KeysEndItAfter(float seconds, BreakBy by = BreakBy.Ways)
    {
        (BreaksFrom, BrokenBy) = (TicksOf(seconds), by);
        return this;
    }

    /// <summary>But only once the one is gone whom he has met first.</summary>
    public SkillPhase OnceAlone()
    {
        BreaksAlone = true;
        return this;
    }

    public SkillPhase Ends(float seconds)
    {
        Ending = TicksOf(seconds);
        return this;
    }

    public SkillPhase Until(Func<bool> over)
    {
        Over = over;
        return this;
    }

    /// <summary>His body hits whoever it touches in this phase, by the skill's row.</summary>
    /// <param name="byLink">By the row that hangs on it.</param>
    public SkillPhase Hits(bool byLink = false) => Starts(() => Owner.EnableColliderBullet(byLink)).Finally(Owner.DisableColliderBullet);

    /// <summary>It still does, as in the phase before, and nobody twice.</summary>
    public SkillPhase HitsOn() => Starts(Owner.KeepColliderBullet).Finally(Owner.DisableColliderBullet);

    /// <summary>An effect goes along with him in this phase, and ends with it.</summary>
    public SkillPhase Trails(string effect)
    {
        FxManager.Instance.PreloadFx(effect);
        return Starts(() => Owner.Trail(effect)).Finally(Owner.EndTrail);
    }

    /// <summary>The same with one of several, such as the colour that the player has chosen.</summary>
    public SkillPhase Trails(Func<int> which, params string[] effects)
    {
        foreach (string effect in effects) FxManager.Instance.PreloadFx(effect);
        return Starts(() => Owner.Trail(effects[which()])).Finally(Owner.EndTrail);
    }

    /// <summary>An effect on him as it begins.</summary>
    public SkillPhase Shows(string effect)
    {
        FxManager.Instance.PreloadFx(effect);
        return Starts(() => Owner.Show(effect));
    }

    /// <summary>Light gathers around him as he begins, in his colours; a line such as begins_marl gives it a shape. What he does a moment later still has a light of its own.</summary>
    public SkillPhase GathersLight()
    {
        string effect = "begins_" + Owner.OwnName;
        FxManager.Instance.PreloadFx(effect);
        return Starts(() => Owner.Trail(effect, isAct: false)).Finally(Owner.EndTrail);
    }

    /// <summary>For everybody whom his body hits, and the part that it has hit.</summary>
    public SkillPhase OnHit(Action<StageObjBase, Collider2D> struck)
    {
        Striking = struck;
        return this;
    }

    /// <summary>Each hit of his body holds him still for a moment.</summary>
    public SkillPhase PausesOnHit(float seconds)
    {
        Pause = seconds;
        return this;
    }

    /// <summary>He flies along for so long, whatever he weighs, and stops. In units a second.</summary>
    public SkillPhase Flies(float ahead, float up, float seconds)
    {
        void Fly() => Owner.Fly(ahead, up);
        return Starts(Owner.TakeOff).Always(Fly).Ends(seconds).Finally(Owner.Stop);
    }

    /// <summary>Straight ahead, on the street and in the air, so many times as fast as his dash.</summary>
    public SkillPhase Dashes(float faster, float seconds) => Flies(faster * Motion.DashSpeed / 1000, 0, seconds);

    /// <summary>By the end of it he is with his target, or as far ahead as the skill reaches.</summary>
    /// <param name="anywhere">In a duel he reaches whomever he sees, however far.</param>
    public SkillPhase ClosesIn(bool anywhere = false) => Starts(() => Owner.CloseIn(anywhere)).Until(Owner.HasLeapt).Finally(Owner.EndMove);

    /// <summary>In each tick one more shot, each so much farther ahead of where he stood as its row tells.</summary>
    public SkillPhase Marches() => Starts(Owner.BeginMarch).Each(Owner.March);

    /// <summary>He flies where he points, until he meets somebody or has come as far as the skill reaches. His body hits.</summary>
    /// <param name="faster">Than his usual dash.</param>
    /// <param name="isLevel">He goes straight ahead, wherever he points.</param>
    public SkillPhase Rushes(bool through = false, float faster = HeroController.RushSpeed, bool isLevel = false) => Rush(() => through ? Owner.HasArrived : Owner.HasMet || Owner.HasStopped(), faster, isLevel).Starts(Owner.Rush).Hits();

    /// <summary>The same without a hit, until he stands before his target.</summary>
    public SkillPhase RunsUp() => Rush(() => Owner.IsThere || Owner.HasArrived);

    /// <summary>From a walk he slides to a halt in so many seconds.</summary>
    public SkillPhase SlidesOut(float seconds) => Always(() => Owner.SlideOut(seconds)).Ends(seconds).Finally(Owner.Stop);

    private SkillPhase Rush(Func<bool> over, float faster = HeroController.RushSpeed, bool isLevel = false) =>
        Starts(() => Owner.BeginRush(faster, isLevel)).Each(Owner.Rush).Until(over).Finally(Owner.EndMove);

    /// <summary>No hit gets through while it lasts; each is answered so.</summary>
    public SkillPhase Parries(Action answer)
    {
        FxManager.Instance.PreloadFx(Wounds.Spark);
        Parried = answer;
        return this;
    }

    /// <summary>It comes only then; else the one after it does. A skill whose first phase isn't wanted doesn't begin.</summary>
    public SkillPhase OnlyIf(Func<bool> wanted)
    {
        Wanted = wanted;
        return this;
    }

    /// <summary>When it is over, however it ends.</summary>
    public SkillPhase Finally(Action action)
    {
        Finishing += action;
        return this;
    }

    /// <summary>Adds the phase that follows.</summary>
    public SkillPhase Next(AnimateId crouch, AnimateId stand, AnimateId air) =>
        Following = new() { Owner = Owner, Slot = Slot, Status = Status + 1, Crouch = crouch, Stand = stand, Air = air, KeepsSide = KeepsSide, Falls = Falls, Cost = Cost, Held = Held };

    /// <inheritdoc cref="Next(AnimateId, AnimateId, AnimateId)"/>
    public SkillPhase Next(int crouch, int stand, int air) => Next((AnimateId)crouch, (AnimateId)stand, (AnimateId)air);
    /// <inheritdoc cref="Next(AnimateId, AnimateId, AnimateId)"/>
    public SkillPhase Next(string clip) => Next(0, 0, 0).Plays(clip);
}
