using static Varno.Battle.HumanBase.AnimateId;

namespace Varno.Battle;

/// <summary>
/// A hero whose class lists his two skills once, phase by phase. Whatever lasts only as long as a skill goes with it, however it ends.
/// In a tick the end of a phase comes before what it would still do.
/// </summary>
public abstract partial class HeroController : CharacterControlBase
{
    private const int ClipsASkill = 3;
    private const float Touching = 0.02f;

    /// <summary>What a key does when it goes down or comes up, and the phase that it begins, if any.</summary>
    private readonly record struct KeyAct(Action Do, SkillPhase? First);

    private readonly Dictionary<(int Form, int Slot, int Step, bool OnRelease), KeyAct> _keys = [];
    /// <summary>Clips beyond the three of each skill, and those that aim.</summary>
    private readonly List<string> _clips = [], _aimed = [];
    /// <summary>Those with which his skills begin.</summary>
    private readonly List<SkillPhase> _firsts = [];
    private SkillPhase? _now;
    private int _since, _done, _ends, _charge, _step;
    private SkillPrice _price = null!;
    private SkillLight _light = null!;
    /// <summary>Slots whose charge waits when their key comes up too early.</summary>
    private readonly bool[] _keepsCharge = new bool[2];
    /// <summary>The steps that were open when their keys went down.</summary>
    private readonly int[] _pressedAt = new int[2];
    /// <summary>Where the blow went that he has parried.</summary>
    private float _blow;
    private bool _isBroken, _seeks;
    /// <summary>At whom he aimed as his skill began.</summary>
    private IAimTarget? _meant;
    /// <summary>What he has on his back as long as he doesn't hold it.</summary>
    private SceneObject? _carried;

    /// <summary>Whoever has several forms sets it before he lists the skills of each, and later whenever he changes.</summary>
    protected int Form { get; set; }

    /// <summary>When somebody stands beside him who only comes along for that.</summary>
    protected virtual Occasion Assisted => Occasion.All;

    /// <summary>Lists what his keys do.</summary>
    protected abstract void Skills();

    protected static int NowFrame => GameLogicUpdateManager.GameFrame;
    protected Vector3 Ahead => new((int)Hero.direction, 0, 0);
    /// <summary>Ticks since the phase began.</summary>
    protected int Passed => NowFrame - _since;
    protected bool Grounded => Hero.Controller.Collisions is { below: true } or { JSB_below: true };
    /// <summary>Or there is ground a step below him. Whoever jumps up through a ledge has it around his feet, not below them.</summary>
    private bool HasGround => Grounded || Hero.Controller.BelowInBypassRange is { Found: true, Distance: > 0 };
    /// <summary>He crouched when the skill began.</summary>
    protected bool Crouches { get; private set; }
    /// <summary>The slot of the skill that runs.</summary>
    protected WeaponStruct Running => Hero.Slots.GetCurrentSkillObj();
    /// <summary>The row in use: the slot's own, or that of the combo step that is open, or of the charge that he let go.</summary>
    protected SKILL_TABLE Row => Running is var slot && Math.Max(Step, _now is null ? 0 : _charge) is > 0 and var row && row < slot.FastBulletDatas.Length ? slot.FastBulletDatas[row] : slot.BulletData!;
    /// <summary>The charge with which a held skill has begun.</summary>
    protected int Charged => _charge;
    /// <summary>The combo step that runs: the one that was open when he began, even if its time is over meanwhile. Where steps only make the skill stronger, one that has opened since then counts as well.</summary>
    private int Step => Running.Reload_index is var open && (_now is null || _step == 0 && open > 0 && !HasSteps(Hero.CurrentActiveSkill)) ? open : _step;

    protected override void Setup()
    {
        PartAttribute.Fill(this);
        (_pause, _mark, _occasions, _price) = (new(Hero), new(Hero), new(Hero), new(Hero));
        (_light, _surroundings, _companions) = (new(Hero, OwnName), new(this), new(this));
    }

    public override void OverrideDelegateEvent()
    {
        base.OverrideDelegateEvent();
        Learn();
        Hero.Hooks.PlayerPressSkillCB = slot =>
        {
            _pressedAt[slot] = Hero.PlayerSkills[slot].Reload_index;
            if (_guns[slot] is { } gun) gun.IsEarly = !CanPlayerPressSkill(slot);
            Hero.SkillKeys.Press(slot);
        };
        Hero.Hooks.PlayerHeldSkillCB = slot =>
        {
            if (slot == _heldGun?.Slot) _heldGun.Hold();
            else Hero.SkillKeys.Hold(slot, _guns[slot] is { ChargesAtRest: true });
        };
        Hero.Hooks.PlayerReleaseSkillCB = slot => Hero.SkillKeys.Release(slot, _keepsCharge[slot]);
        if (_isLid)
            Hero.Hooks.PlayerHeldShootCB = () =>
            {
                // A key that was down before needs the same hand.
                if (Hero.PlayerSkills[_guard].Reload_index == 0) Hero.Shots.PlayerHeldShoot();
            };
    }

    public override bool KeepsSide => _now is { KeepsSide: true };

    public override void ChangeComboSkill(int slot, int step)
    {
        if (step == 0) _price.Close(slot);
        ShowOpen();
    }

    private void Learn()
    {
        if (_keys.Count > 0) return;
        Skills();
        Form = 0;
        if (Transform.FindDeep("Assistant") is not null) Brings("Assistant", Assisted);
        _carried = Transform.FindDeep("Carried")?.SceneObject;
        foreach (SkillPhase phase in _firsts) phase.PointIfPlain();
    }

    internal HumanBase.AnimateId NumberOf(string clip) => ANI_SKILL_START + 2 * ClipsASkill + PlaceIn(_clips, clip);
    internal HumanBase.AnimateId AimedNumberOf(string clip) => ANI_BTSKILL_START + PlaceIn(_aimed, clip);

    private static int PlaceIn(List<string> clips, string clip)
    {
        if (!clips.Contains(clip)) clips.Add(clip);
        return clips.IndexOf(clip);
    }

    /// <summary>For each skill a motion crouching, standing and in the air, in this order, and then whatever its phases name.</summary>
    public override string[] GetCharacterDependAnimations()
    {
        Learn();
        return [.. from skill in (string[])["01", "02"] from posture in (string[])["crouch", "stand", "jump"] select $"{Model}_skill_{skill}_{posture}", .. _clips.Select(clip => $"{Model}_{clip}")];
    }

    public override string[][] GetCharacterDependAnimationsBlendTree() =>
        [.. _aimed.Select(clip => Array.ConvertAll<string, string>(["up", "mid", "down"], way => $"{Model}_{clip}_{way}"))];

    internal string OwnName => field ??= GetType().Name.ToLowerInvariant();
    private string Model => Data.CHARACTER_TABLE_DICT[Hero.CharacterID].s_MODEL.Replace("_000", "", StringComparison.Ordinal);

    // What a hero lists in Skills.

    /// <summary>A skill that its key starts when it goes down. A combo step of its own replaces the skill while that step is open.</summary>
    protected SkillPhase Skill(int slot, int step = 0, bool onRelease = false)
    {
        SkillPhase first = First(slot);
        _keys[(Form, slot, step, onRelease)] = new(() => Start(slot, first), first);
        return first;
    }

    /// <summary>A move that no skill key begins: his own class starts it. While it lasts that slot's skill runs.</summary>
    protected SkillPhase Keyless(int slot) => First(slot);

    internal SkillPhase First(int slot)
    {
        int clip = (int)ANI_SKILL_START + ClipsASkill * slot;
        SkillPhase first = new SkillPhase { Owner = this, Slot = slot, Status = (int)(slot == 0 ? SubStatus.SKILL0 : SubStatus.SKILL1) }.Clips(clip, clip + 1, clip + 2);
        // His own motion for the skill counts more than a common one that points.
        first.IsPlain = ClipLibrary.Find(Model + "_000", $"skill_0{slot + 1}_stand") is null;
        _firsts.Add(first);
        return first;
    }

    /// <summary>Whether he, or everybody, has a clip of that name.</summary>
    internal bool Knows(string clip) => ClipLibrary.Find(Model + "_000", clip) is not null || ClipLibrary.Find("human", clip) is not null;

    /// <summary>Any other answer to a skill's key, once the skill is ready.</summary>
    protected void Press(int slot, Action action, int step = 0) => _keys[(Form, slot, step, false)] = new(action, null);
    /// <inheritdoc cref="Press"/>
    protected void Release(int slot, Action action, int step = 0) => _keys[(Form, slot, step, true)] = new(action, null);

    public override void PlayerPressSkillCharacterCall(int skillID) => Answer(skillID, false);
    public override void PlayerReleaseSkillCharacterCall(int skillID) => Answer(skillID, true);

    private void Answer(int slot, bool onRelease)
    {
        // The press that has opened a step doesn't use it as well when the key comes up.
        if (onRelease && Hero.PlayerSkills[slot].Reload_index is > 0 and var step && step != _pressedAt[slot]) return;
        if (Find(slot, onRelease) is { } act && CheckCanTriggerSkill(slot)) act.Do();
    }

    /// <summary>Does what the key of that skill does as it goes down.</summary>
    internal void ActAsPressed(int slot) => Find(slot, onRelease: false)?.Do();

    /// <summary>Without steps of its own a skill is the same whichever step is open. A gun that charges tells them apart itself.</summary>
    private KeyAct? Find(int slot, bool onRelease)
    {
        int step = Hero.PlayerSkills[slot].Reload_index;
        if (_keys.TryGetValue((Form, slot, step, onRelease), out KeyAct act)) return act;
        if (_guns[slot] is null && HasSteps(slot)) return null;
        return _keys.TryGetValue((Form, slot, 0, onRelease), out act) ? act : null;
    }

    /// <summary>His class says what he does at a further step.</summary>
    private bool HasSteps(int slot)
    {
        foreach ((int Form, int Slot, int Step, bool) key in _keys.Keys)
            if (key.Form == Form && key.Slot == slot && key.Step != 0) return true;
        return false;
    }

    /// <summary>What begins when its key comes up is aimed for as long as it is held, unless it doesn't look for anybody.</summary>
    public override bool IsAimed(int slot) => Find(slot, onRelease: true) is { First: null or { AimsFirst: true } };

    /// <summary>Ready, and no other skill runs. Tells the passive skills that wait for the key.</summary>
    protected virtual bool CheckCanTriggerSkill(int slot) => Hero.SkillKeys.CheckUseSkillKeyTrigger(slot, !FollowsOn(slot));
    protected internal override bool CanPlayerPressSkill(int skillID) => Hero.SkillKeys.CanPlayerPressSkill(skillID, !FollowsOn(skillID));

    /// <summary>The second shot of a gun doesn't wait until he has lowered his arm from the first.</summary>
    private bool FollowsOn(int slot) => _guns[slot] is not null && _now is null && Hero.CurrentActiveSkill == slot;

    // How a skill runs.

    protected internal void Start(int slot, SkillPhase first, int charge = 0)
    {
        VarnoCharacter hero = Hero;
        if (first.NeedsGround && !Grounded || first.Wanted?.Invoke() == false)
        {
            hero.Keys.Early.Wait(KeyHandling.SkillKey(slot));
            return;
        }
        _light.Begin();
        _price.Begin();
        (_charge, _step) = (charge, hero.PlayerSkills[slot].Reload_index);
        Crouches = hero.AnimateID is ANI_CROUCH or ANI_CROUCH_END;
        // He has just reached a wall, and still faces it.
        if (hero.CheckActStatus(MainStatus.WALLGRAB, SubStatus.WALLGRAB_BEGIN)) hero.TurnRound();
        (hero.CurrentActiveSkill, hero.SkillEnd) = (slot, false);
        bool aims = first.AimsFirst && !(first.FollowsDash && hero.Dash.IsDashing);
        if (first.LooksBack) hero.CheckLockDirection();
        hero.Dash.PlayerStopDashing();
        (hero.Dashing, hero.ShootLevel) = (false, 0);
        hero.Shots.StopShootTimer();
        if (!first.Falls || hero.IsInGround()) hero.SetHorizontalSpeed(0);
        hero.Meshes.DisableWeaponMesh(hero.Slots.Weapon);
        // A blade of his own takes its place.
        if (first.Held.Length == 0) hero.Meshes.EnableWeaponMesh(hero.PlayerSkills[slot]);
        _seeks = first.Seeks;
        if (aims) TurnToAimTarget();
        _meant = hero.IAimTargetLogicUpdate;
        // A jump that begins in the same tick takes nobody off the ground.
        if (Grounded) hero.SetSpeed(hero.Velocity.x, 0);
        if (first.Cost == Cost.AtStart) Pay();
        Go(first);
    }

    private void Go(SkillPhase next)
    {
        VarnoCharacter hero = Hero;
        SkillPhase? old = _now;
        (_now, _since, _done, _ends) = (next, NowFrame, 0, next.Ending < 0 ? int.MaxValue : NowFrame + next.Ending);
        if (old is not null) Leave(old, next);
        foreach (SceneObject held in next.Held) held.IsOn = true;
        Carry();
        hero.SetStatus(MainStatus.SKILL, (SubStatus)next.Status);
        // Letting go of him again would take the speed that he has from the jump.
        if (!next.Falls) hero.IgnoreGravity = !HasGround;
        else if (hero.IgnoreGravity) hero.IgnoreGravity = false;
        hero.SetAnimateId(Crouches ? next.Crouch : HasGround && hero.Velocity.y <= 0 ? next.Stand : next.Air);
        TurnPoints();
        next.Starting?.Invoke();
    }

    /// <summary>It is on his back unless he holds something, or has something up.</summary>
    private void Carry()
    {
        if (_carried is not null) _carried.IsOn = _now is not { Held.Length: > 0 } && !_shownOpen.Exists(static shown => shown.Part.SceneObject.IsOn);
    }

    /// <summary>What he holds has left his hand.</summary>
    protected void EmptyHand()
    {
        foreach (SceneObject held in _now?.Held ?? []) held.IsOn = false;
    }

    private static void Leave(SkillPhase old, SkillPhase? next)
    {
        foreach (SceneObject held in old.Held)
            if (next is null || Array.IndexOf(next.Held, held) < 0) held.IsOn = false;
        old.Finishing?.Invoke();
    }

    public sealed override void CheckSkill()
    {
        Tend();
        _light.Show();
    }

    private void Tend()
    {
        if (NowFrame >= _bodyEnds) EndBody();
        TurnPoints();
        TendHand();
        _heldGun?.Tend();
        CheckMark();
        TendHitPause();
        ShowOpen();
        TendGuards();
        OnLogicUpdate();
        VarnoCharacter hero = Hero;
        _occasions.Tend(_carried, _now?.Held ?? [], TravelsLight);
        Listen();
        if (hero.IsAnimateIDChanged() || hero.CurrentActiveSkill is not (0 or 1) || _pause.IsOn) return;
        if (_now is not { } now) hero.SkillEnd |= HasUseForHand || hero.Shots.CheckSkillEndByShootTimer();
        else if (hero.CurMainStatus == MainStatus.SKILL) Run(now);
        else
        {
            // Something else has begun without saying so.
            Drop();
            hero.SkillEnd = true;
        }
    }

    public override bool GuardCalculate(HurtPassParam hit)
    {
        if (_now?.Parried is not { } answer) return false;
        // Nobody is there to be answered when fire or poison gnaw at him.
        if (!hit.IsAilment)
        {
            _blow = hit.S_Direction.X;
            answer();
        }
        return true;
    }

    /// <summary>In every tick, whatever he does.</summary>
    protected virtual void OnLogicUpdate() { }

    /// <summary>Whoever comes down in the middle of it stands on in the same moment of his motion.</summary>
    private void Land(SkillPhase now)
    {
        if (Hero.AnimateID != now.Air || now.Air == now.Stand || !HasGround || Hero.Velocity.y > 0) return;
        Hero.ForceSetAnimateId(now.Stand);
        Hero.Animator.PlayAnimation(now.Stand, Hero.CurrentFrame);
    }

    private void Run(SkillPhase now)
    {
        Land(now);
        now.Ticking?.Invoke();
        if (_now != now || _pause.IsOn) return;
        if (_isBroken)
        {
            EndForKey();
            return;
        }
        float played = Hero.CurrentFrame;
        if (now.Over is not null ? now.Over() : now.Ending >= 0 ? NowFrame >= _ends : played >= 1)
        {
            SkillPhase? next = now.Following;
            while (next?.Wanted?.Invoke() == false) next = next.Following;
            if (next is not null) Go(next);
            // Whoever presses something in its last tick wants that, too.
            else EndForKey();
        }
        // Blows for somebody who is gone needn't land.
        else if (_done < now.Events.Count && !(now.BreaksAlone && MayBreak(now)))
        {
            (int tick, float part, Action act) = now.Events[_done];
            if (part > 0 ? played <= part : Passed < tick) return;
            if (now.AimsLast && _done == 0) AimAnew();
            _done++;
            act();
        }
        // It still has this tick.
        else _isBroken = MayBreak(now);
    }

    private bool MayBreak(SkillPhase now) => Passed >= now.BreaksFrom && IsBroken(now.BrokenBy);

    /// <summary>A key that ends the skill waits until that can end: a blow is still to come, or holds him.</summary>
    private void Listen()
    {
        if (_now is { } now && MayBreak(now)) Hero.Keys.Early.WaitOn();
    }

    /// <summary>The skill is over, and the key that has ended it begins its own, if there is one: a jump at once, all others a tick later.</summary>
    private void EndForKey()
    {
        EarlyKey early = Hero.Keys.Early;
        SetSkillEnd();
        early.WaitOn();
        if (early.Counts(ButtonId.JUMP)) JumpOff();
    }

    /// <summary>Out of a skill, unless he is nailed to the spot.</summary>
    protected void JumpOff()
    {
        if (Hero.Holds.NoMoves == 0) Hero.Hooks.PlayerPressJumpCB();
    }

    /// <summary>He only holds up the arm with which a skill has shot, and a key asks for something that he could do without it.</summary>
    private bool HasUseForHand => Hero.Keys.Early.Key switch
    {
        ButtonId.DASH or ButtonId.FS_SKILL or ButtonId.SELECT => true,
        ButtonId.SKILL0 => Hero.SkillKeys.CanPlayerPressSkill(0, false),
        ButtonId.SKILL1 => Hero.SkillKeys.CanPlayerPressSkill(1, false),
        _ => false,
    };

    private bool IsBroken(BreakBy by)
    {
        if (_now is { BreaksAlone: true } && HasCaught) return false;
        KeyHandling keys = Hero.Keys;
        int slot = Hero.CurrentActiveSkill, other = 1 - slot;
        ButtonId own = KeyHandling.SkillKey(slot), waits = keys.Early.Key;
        bool goes = keys.IsHeld(ButtonId.LEFT) || keys.IsHeld(ButtonId.RIGHT);
        if (by == BreakBy.Ways) return goes;
        if (by == BreakBy.FreshKeys) return goes && !keys.IsHeld(ButtonId.DOWN) || waits == ButtonId.SHOOT || waits == KeyHandling.SkillKey(other) && Hero.SkillKeys.CanPlayerPressSkill(other, false);
        if (waits == own) return by == BreakBy.AnyKey;
        // Whoever still holds the key, or goes on crouching, hasn't pressed anything new.
        if (keys.IsHeld(own) || Crouches && keys.IsHeld(ButtonId.DOWN)) return false;
        return waits != ButtonId.NONE || InputStorage.Instance.IsAnyHeld(Hero.UserID);
    }

    /// <summary>Ends the skill as it should: he crouches on, stands or falls.</summary>
    protected virtual void SetSkillEnd()
    {
        VarnoCharacter hero = Hero;
        Drop();
        hero.SkillEnd = true;
        // Whoever has flown along the street stands on it. Whoever is a step above it still has to land.
        bool stands = Grounded || hero.Velocity.y <= 0 && hero.Controller.BelowInBypassRange is { Found: true, Distance: > 0 and < Touching };
        if (stands)
        {
            (hero.Dashing, hero.Velocity, hero.Jump.Count) = (false, VInt3.zero, 0);
            hero.Dash.ResetDashChance();
        }
        if (!stands) hero.SetStatus(MainStatus.FALL, SubStatus.FALL);
        else if (!Crouches) hero.SetStatus(MainStatus.IDLE, SubStatus.IDLE);
        else if (hero.Keys.IsHeld(ButtonId.DOWN)) hero.SetStatus(MainStatus.CROUCH, SubStatus.CROUCH_LOOP);
        else hero.SetStatus(MainStatus.IDLE, SubStatus.CROUCH_UP);
    }

    /// <summary>Something else takes him out of his skill and chooses what he does next.</summary>
    public override void ClearSkill()
    {
        VarnoCharacter hero = Hero;
        if (hero.CurrentActiveSkill is not (0 or 1)) return;
        bool shoots = _now is null;
        Drop();
        hero.Sounds.BreakOff();
        hero.Meshes.DisableWeaponMesh(Running);
        hero.Meshes.EnableCurrentWeapon();
        EndBody();
        if (shoots) hero.Charge.CancelBusterChargeAtk();
        (hero.Dashing, hero.SkillEnd, hero.CurrentActiveSkill) = (false, true, -1);
    }

    /// <summary>Lets go of all that lasted with the skill.</summary>
    private void Drop()
    {
        BreakHitPause();
        SkillPhase? old = _now;
        (_now, _isBroken, _seeks) = (null, false, false);
        if (old is not null)
        {
            Leave(old, null);
            Carry();
            if (Hero.IgnoreGravity) Hero.IgnoreGravity = false;
        }
        if (Running.MeleeBullet is not null) Hero.Slashes.DeActivateMeleeAttack(Running);
        if (Hero.BulletCollider is { IsActivate: true }) DisableColliderBullet();
    }
}
