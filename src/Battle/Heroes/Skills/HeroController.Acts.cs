namespace Varno.Battle;

/// <summary>What skills are made of: shots, blows, effects and pauses.</summary>
public abstract partial class HeroController
{
    private const float Fades = 0.1f, Sideways = 0.05f, InPicture = 6, Upward = 0.2f, Crouched = 0.25f, Knee = 0.5f, Waist = 0.8f, Inside = 0.35f;
    private const int Full = 2, Ring = 360;

    private readonly List<(Transform Point, float Ahead, float Height)> _points = [];
    /// <summary>The slots that are guns, and charge by the player's setting.</summary>
    private readonly ChargingGun?[] _guns = new ChargingGun?[2];
    private HeldGun? _heldGun;
    private CollideBullet? _help;
    private HitPause _pause = null!;
    private readonly Encounter _met = new();
    private Mark _mark = null!;
    private int _bodyEnds = int.MaxValue;
    private FxBase? _trail;

    /// <summary>Hears the beginning and the end of a pause.</summary>
    protected event Action<bool>? OnHitPauseStateChangedEvent;

    /// <summary>A point beside the hero from which a slot shoots.</summary>
    protected Transform ShootPoint(int slot, float x, float y)
    {
        var point = new SceneObject("CustomShootPoint" + slot);
        point.Transform.SetParent(Hero.Transform, keepWorld: false);
        point.Transform.LocalPosition = new(x, y, 0);
        if (x != 0) _points.Add((point.Transform, x, y));
        return point.Transform;
    }

    /// <summary>They lie ahead of him, wherever he looks, and rise with an arm that points upward. From a lowered one a shot would end in the street.</summary>
    private void TurnPoints()
    {
        Vector3 way = (HasNoHand && !Hero.Dash.IsDashing || _now is { Stand: >= HumanBase.AnimateId.ANI_BTSKILL_START }) && Hero.ShootDirection is { Y: > Upward } up ? up : Ahead;
        foreach ((Transform point, float ahead, float height) in _points) point.LocalPosition = new(ahead * way.X, HandHeight(height) + ahead * way.Y, 0);
    }

    /// <summary>How high his hand is that is so high when he stands: lower while he crouches, but never at his feet.</summary>
    protected float HandHeight(float standing)
    {
        bool crouches = _now is { } now ? Crouches && now.Crouch != now.Stand : Hero.CurMainStatus == MainStatus.CROUCH;
        return crouches ? Math.Min(standing, Math.Max(Knee, standing - Crouched)) : standing;
    }

    /// <summary>Gives a slot the skill that the player has chosen among several, and tells which. To be said there too.</summary>
    protected int InitEnhanceSkill(int slot, params int[] skills)
    {
        int choice = Hero.PlayerSkills[slot].EnhanceEXIndex;
        if ((uint)choice < (uint)skills.Length) Hero.SkillKeys.ReInitSkillStruct(slot, skills[choice], false);
        return choice;
    }

    /// <summary>Fires the running skill's row where he points, or along a way. The first shot pays for the skill unless that is done already.</summary>
    protected void Shoot(Transform from, Vector3? way = null, Vector3? linked = null, CallbackObj? onHit = null)
    {
        VarnoCharacter hero = Hero;
        WeaponStruct slot = Running;
        SKILL_TABLE row = Row;
        hero.Shots.FreshBullet = true;
        bool turns = _now is not { KeepsSide: true };
        if (turns)
        {
            hero.ShootLevel = 1;
            hero.Shots.StartShootTimer();
            // His target may have got behind him while he drew back his arm.
            if (way is null && AimsBehind) TurnToAimTarget();
        }
        // A beam along the street is for everybody who stands there.
        Vector3? aim = !turns || (BulletType)row.n_TYPE == BulletType.Collide && IsInTheWay(from.Position.Y) ? Ahead : null;
        hero.Shots.PushBulletDetail(row, slot.weaponStatus, from, slot.SkillLV, way ?? aim, onHit: onHit);
        _light.Ready(Act.Throw, row, from.Position, points: turns && way is null);
        if (_now?.Cost == Cost.AtShot) Pay();
        for (SKILL_TABLE? next = BulletBase.IsKeptBy(row) ? null : slot.LinkOf(row); next is not null; next = slot.LinkOf(next))
            if ((SkillEffect)next.n_EFFECT != SkillEffect.CALL_PET) hero.Shots.PushBulletDetail(next, slot.weaponStatus, from, slot.SkillLV, linked ?? way);
    }

    /// <summary>He takes on the condition of the running row himself.</summary>
    protected void BuffSelf()
    {
        if (Hero.IsLocalPlayer) Hero.selfBuffManager.AddBuff(Row.n_CONDITION_ID, 0, 0, Row.n_ID);
    }

    /// <summary>Somebody is in sight whom a skill can reach.</summary>
    protected bool SeesTarget(int slot) => Find(Hero.PlayerSkills[slot].BulletData!.f_DISTANCE) is not null;

    /// <summary>The same for a shot that ends at a wall or a ceiling.</summary>
    protected bool SeesOpenTarget(int slot) => Hero.PlayerAutoAimSystem?.GetOpenTarget(Hero.PlayerSkills[slot].BulletData!.f_DISTANCE) is not null;

    /// <summary>Whom he aims at, if that is near enough, and else whoever is: also farther away than his weapon reaches, and for players who aim themselves.</summary>
    protected IAimTarget? Find(float reach) => Hero.PlayerAutoAimSystem is not { } eyes ? null
        : eyes.AutoAimTarget is { } aimed && Vector3.Distance(aimed.AimPosition, Hero.AimPosition) <= reach ? aimed : eyes.GetClosestTarget(reach);

    public override IAimTarget? Sought => _seeks ? Find(Row.f_DISTANCE) : null;

    /// <summary>The way to whomever a row reaches, also farther away than his weapon does; else where he points.</summary>
    protected Vector3 WayOf(SKILL_TABLE row, Vector3? from = null) => Hero.UseAutoAim && Find(row.f_DISTANCE) is { } target && Hero.Aim.CalibrateAimDirection(from ?? Middle, target) is { } way ? way : Hero.ShootDirection;

    /// <summary>Whom he aims at, or where his player does so by hand, is behind him by now.</summary>
    private bool AimsBehind => (Hero.UseAutoAim ? Hero.IAimTargetLogicUpdate?.AimPosition.X - Here.X ?? 0 : Hero.ShootDirection.X) * (int)Hero.direction < 0;

    /// <summary>His target is ahead, and in the way of whatever flies level at that height.</summary>
    protected internal bool IsInTheWay(float height) => Hero is { UseAutoAim: true, IAimTargetLogicUpdate: { } target } && BodyAt(height, target) is { } body && (body.Center.X - Here.X) * (int)Hero.direction > 0;

    /// <summary>The body of somebody who is as low and as high as that.</summary>
    private static Bounds? BodyAt(float height, IAimTarget who) =>
        (who as StageObjBase)?.SceneObject.GetBelow<StageObjParam>()?.SceneObject.Get<Collider2D>()?.Bounds is { } body && body.Min.Y < height && body.Max.Y > height ? body : null;

    /// <summary>What he says to each of his skills.</summary>
    protected internal void Says(int slot) => PlayVoiceSE(slot == 0 ? Voice.SKILL1 : Voice.SKILL2);

    /// <summary>The sound of a skill that fires nothing which would bring it along.</summary>
    protected void PlayUseSE(SKILL_TABLE row)
    {
        string[] cue = VarnoTableHelper.Instance.ParseSE(row.s_USE_SE);
        if (cue[0].Length > 0) Hero.PlaySE(cue[0], cue[1]);
    }

    /// <summary>Where his target is. With nobody there it is so far ahead as the skill reaches, as long as the player sees it.</summary>
    protected Vector3 Goal => Find(Row.f_DISTANCE)?.AimPosition ?? Hero.AimPosition + FreeWay(Math.Min(Row.f_DISTANCE, InPicture));

    /// <summary>So far ahead up and down the street, or in the air, but into no wall.</summary>
    private Vector3 FreeWay(float far)
    {
        const float stride = 0.5f;
        Vector3 at = Here;
        for (float left = far; left > 0; left -= stride)
        {
            Vector3 step = MathF.Min(stride, left) * Ahead, next = Grounded ? Street.FarAlong(at, step.X) : at + step;
            if (IsInWall(next)) break;
            at = next;
        }
        return at - Here;
    }

    /// <summary>Fires only the running row, without what hangs on it, straight ahead if no way is told.</summary>
    protected void ShootOne(Vector3 from, Vector3? way = null, CallbackObj? onHit = null)
    {
        ShootRow(Running, Row, from, way ?? Usual(Row, from), onHit);
        // What bursts out of him cuts nothing before him.
        _light.Ready(MathF.Abs(from.X - Here.X) < Inside ? Act.Around : Act.Blow, Row, Middle);
        if (_now?.Cost == Cost.AtShot) Pay();
    }

    /// <summary>The same where his target is. It comes from elsewhere: he strikes nobody.</summary>
    /// <param name="onStreet">On the ground below that one.</param>
    protected void ShootThere(bool onStreet = false)
    {
        _light.Ready(Act.Call, Row, Middle);
        ShootOne(onStreet ? StreetThere() : Goal);
    }

    /// <summary>The street below his target. With nobody there it is as far ahead as there is one, neither in a wall nor over a pit.</summary>
    private Vector3 StreetThere()
    {
        Vector3 goal = Goal;
        if (Find(Row.f_DISTANCE) is null)
            while ((goal - Here).X * Ahead.X > 0 && Street.Under(goal).Y >= goal.Y) goal -= Ahead / 2;
        return Street.Under(goal);
    }

    /// <summary>The same a step ahead of him, where his arm reaches. What flies on from there does so above the street.</summary>
    protected void StrikeAhead() => ShootOne(((BulletType)Row.n_TYPE == BulletType.Basic ? Middle : Here) + Ahead);

    /// <summary>The same, and whoever it meets holds him still for a moment.</summary>
    protected void StrikeAhead(float pause) => ShootOne(Here + Ahead, onHit: met =>
    {
        if (Who(met) is not null) StartHitPause(pause);
    });

    /// <summary>Only the row that hangs on the running one.</summary>
    /// <param name="behind">One that hangs on that: so many rows farther.</param>
    protected void ShootLink(Vector3 from, Vector3? way = null, int behind = 0)
    {
        SKILL_TABLE? row = Running.LinkOf(Row);
        for (; behind > 0 && row is not null; behind--) row = Running.LinkOf(row);
        if (row is not null) ShootRow(Running, row, from, way ?? Usual(row, from));
    }

    /// <summary>Straight ahead. But of a ring one shot flies where he aims, or whoever is farther away stands between two.</summary>
    private Vector3 Usual(SKILL_TABLE row, Vector3 from) =>
        row.f_ANGLE >= Ring && (Hero.UseAutoAim ? Hero.Aim.CalibrateAimDirection(from, Find(row.f_DISTANCE)) : Hero.ShootDirection) is { } way ? way with { Z = 0 } : Ahead;

    /// <summary>Any row of a slot, also while no skill runs. Nothing is paid for it, and without a way it aims.</summary>
    protected void ShootRow(WeaponStruct slot, SKILL_TABLE row, Vector3 from, Vector3? way = null, CallbackObj? onHit = null) =>
        Hero.Shots.PushBulletDetail(row, slot.weaponStatus, from, slot.SkillLV, way, onHit: onHit);

    /// <summary>The same from a part of his, to where he aims, also by hand.</summary>
    protected void ShootRow(WeaponStruct slot, SKILL_TABLE row, Transform from) => Hero.Shots.PushBulletDetail(row, slot.weaponStatus, from, slot.SkillLV);

    /// <summary>Whatever the running step of a combo opens is open, and it is closed itself.</summary>
    protected void OpenNextStep() => _price.OpenNextStep(Row);

    /// <inheritdoc cref="SkillPrice.OpenNextStepAfterShot"/>
    internal void OpenNextStepAfterShot(int slot, SKILL_TABLE row) => _price.OpenNextStepAfterShot(slot, row);

    /// <summary>A step of a combo: he fires, and the next one is open.</summary>
    protected void ShootStep(Transform from)
    {
        Shoot(from);
        OpenNextStep();
    }

    /// <summary>Draws one of several rows, each by its chance, and tells its place among them. For the hero's own game.</summary>
    protected static int AnyOf(SKILL_TABLE[] rows)
    {
        int drawn = VarnoBattleUtility.Random(0, rows.Sum(row => row.n_TRIGGER_RATE));
        return Array.FindIndex(rows, row => (drawn -= row.n_TRIGGER_RATE) < 0);
    }

    /// <summary>Pays for the running skill, once, and tells the passive skills of it.</summary>
    protected void Pay() => _price.Pay();

    /// <inheritdoc cref="SkillPrice.PayNow"/>
    protected void PayNow(int slot) => _price.PayNow(slot);

    /// <summary>The use is gone as he begins, also if somebody stops him. The passive skills hear of it when he acts.</summary>
    protected void Spend() => _price.Spend();

    /// <summary>Passive skills that wait for the use of this one act.</summary>
    protected void TellUse() => _price.Tell();

    /// <summary>The same for a use that costs nothing yet: it is paid for with the step that it may open, or when that closes.</summary>
    protected void TellFreeUse() => _price.TellFree();

    /// <summary>A gun aims as far as it reaches itself, whatever else he holds.</summary>
    internal void AimGun(int slot)
    {
        if (!Hero.Dash.IsDashing) TurnToAimTarget(slot);
    }

    /// <summary>Out of a dash shots fly straight ahead; else they aim.</summary>
    private Vector3? DashWay => Hero.Dash.IsDashing ? Ahead : null;

    /// <summary>Fires a skill like a gun, with the charge that it has reached. It ends when he lowers his arm.</summary>
    /// <param name="step">Or the row that a shot before it has left open.</param>
    protected internal void ShootCharged(int slot, Voice voice, int step = 0)
    {
        WeaponStruct skill = Hero.PlayerSkills[slot];
        AimGun(slot);
        Hero.Shots.FireSlot(skill, true, slot, step > 0 ? (sbyte)step : skill.ChargeLevel, DashWay);
        PlayVoiceSE(voice);
        TellUse();
    }

    /// <summary>Fires the open row of a slot at once, whatever he does: his arm lets it go like a full charge, and holds no weapon until he lowers it.</summary>
    protected void ShootNow(int slot, Transform from)
    {
        Says(slot);
        WeaponStruct skill = Hero.PlayerSkills[slot];
        AimGun(slot);
        (Hero.ShootLevel, Hero.Shots.FreshBullet) = (Full + 1, true);
        Hero.Shots.StartShootTimer();
        Hero.Meshes.DisableCurrentWeapon();
        HasNoHand = true;
        TurnPoints();
        SKILL_TABLE row = skill.FastBulletDatas[skill.Reload_index];
        Vector3? way = DashWay;
        // No skill runs: when the shot leaves, only those would count whom his weapon reaches.
        if (way is null && Hero is { UseAutoAim: true, IAimTargetLogicUpdate: { } target } && Vector3.Distance(from.Position, target.AimPosition) > ArmsLength) way = Hero.Aim.CalibrateAimDirection(from.Position, target);
        Hero.Shots.PushBulletDetail(row, skill.weaponStatus, from, skill.SkillLV, way);
        _light.Begin();
        _light.Ready(Act.Throw, row, from.Position, points: true);
        _price.OpenNextStepInPassing(slot, row);
    }

    /// <summary>He has shot in passing, and his arm is still up.</summary>
    protected bool HasNoHand { get; private set; }

    /// <summary>He holds his weapon again once he has lowered his arm, or does something else with it.</summary>
    private void TendHand()
    {
        VarnoCharacter hero = Hero;
        if (!HasNoHand || hero.ShootLevel != 0 && hero.CurrentActiveSkill == -1 && !hero.Keys.IsHeld(ButtonId.SHOOT) && !hero.Keys.HasJustPressed(ButtonId.SELECT)) return;
        HasNoHand = false;
        if (hero.CurrentActiveSkill == -1 && _occasions.Now == Occasion.None && !hero.IsDead()) hero.Meshes.EnableCurrentWeapon();
    }

    /// <summary>A mark that has met nobody costs as much.</summary>
    private void CheckMark()
    {
        if (!_mark.HasLanded(out int slot) || Hero.PlayerSkills[slot].Reload_index > 0) return;
        // What others see may still meet somebody.
        if (Hero.IsLocalPlayer) _price.Close(slot);
        else _price.Forgive(slot);
    }

    /// <summary>Fires the running row; whom it meets is marked.</summary>
    protected void ThrowMark(Transform hand)
    {
        _mark.Forget();
        int row = Row.n_ID;
        Shoot(hand, onHit: met => _mark.PutOn(Who(met), row));
    }

    /// <summary>An effect on him or at a place, turned to where he faces.</summary>
    protected void Effect(string name, Transform on)
    {
        _light.GiveWay();
        FxManager.Instance.Play(name, on, Facing);
    }

    internal void Show(string effect) => Effect(effect, Hero.Transform);

    /// <inheritdoc cref="Effect(string, Transform)"/>
    protected void Effect(string name, Vector3 at)
    {
        _light.GiveWay();
        FxManager.Instance.Play(name, at, Facing);
    }

    protected Quaternion Facing => HeroLooks.Facing(Hero);

    /// <summary>His class shows something of its own, or will: the common light stays away.</summary>
    protected void ShowsItself() => _light.GiveWay();

    internal void Trail(string effect, bool isAct = true)
    {
        EndTrail();
        if (isAct) _light.GiveWay();
        _trail = FxManager.Instance.PlayReturn<FxBase>(effect, Hero.Transform, Facing);
    }

    internal void EndTrail()
    {
        if (_trail is { IsEnd: false }) _trail.StopEmittingBackToPool(Fades);
        _trail = null;
    }

    /// <summary>What goes along with him stands still when he does.</summary>
    private void HoldTrail(bool on)
    {
        if (_trail is { IsEnd: false }) _trail.Freeze(on);
    }

    /// <summary>What goes along with him flies where he does.</summary>
    private void TurnTrail()
    {
        if (_trail is not { IsEnd: false }) return;
        Vector3 waist = new(0, Waist, 0);
        Quaternion along = HeroLooks.Along(_way);
        (_trail.Transform.LocalRotation, _trail.Transform.LocalPosition) = (along, waist - Vector3.Transform(waist, along));
    }

    /// <summary>An effect along his line of fire.</summary>
    protected void Play360ShootEft(string name, Vector3 at)
    {
        _light.GiveWay();
        FxManager.Instance.Play(name, at, HeroLooks.Along(Hero.ShootDirection));
    }

    /// <summary>Turns to his target and points at it, or to where his player aims by hand.</summary>
    protected void TurnToAimTarget() => TurnToAimTarget(null);

    /// <summary>Turns to where the blow came from that he has parried, and points at whoever is nearest there, unless his player aims by hand.</summary>
    private void TurnToBlow()
    {
        VarnoCharacter hero = Hero;
        if (MathF.Abs(_blow) <= Sideways || !hero.UseAutoAim)
        {
            TurnToAimTarget();
            return;
        }
        hero.direction = _blow > 0 ? CharacterDirection.LEFT : CharacterDirection.RIGHT;
        hero.UpdateDirection();
        if (hero.IsLocalPlayer) hero.IAimTargetLogicUpdate = hero.PlayerAutoAimSystem?.GetClosestTarget(Row.f_DISTANCE);
        hero.ShootDirection = hero.UseAutoAim && hero.Aim.CalibrateAimDirection(hero.AimPosition, hero.IAimTargetLogicUpdate) is { } way && way.X * (int)hero.direction > 0 ? way : Ahead;
        TurnPoints();
    }

    /// <param name="slot">The skill for which he looks, if it isn't the one that runs.</param>
    private void TurnToAimTarget(int? slot)
    {
        VarnoCharacter hero = Hero;
        // He looks as far as this skill reaches.
        if (hero.IsLocalPlayer) hero.IAimTargetLogicUpdate = hero.Aim.FindTarget(slot);
        TurnToWhomHeAimsAt();
    }

    /// <summary>Whom he meant as he began is struck wherever that one is by now, even if his player runs toward somebody else meanwhile. Once that one has gone, somebody else is.</summary>
    private void AimAnew()
    {
        if (Hero.UseAutoAim && Exists(_meant) && _meant.Activate)
        {
            Hero.IAimTargetLogicUpdate = _meant;
            // Whoever stands where he does is on both sides.
            if (MathF.Abs(_meant.AimPosition.X - Here.X) > Inside) TurnToWhomHeAimsAt();
        }
        else if (AimsBehind) TurnToAimTarget();
    }

    private void TurnToWhomHeAimsAt()
    {
        VarnoCharacter hero = Hero;
        // What he does out of a crouch leaves him higher than his hips are now: from there it would go over whoever is small.
        Vector3 from = hero.CurMainStatus == MainStatus.CROUCH ? Here + new Vector3(0, Waist, 0) : hero.AimPosition;
        if ((hero.UseAutoAim ? hero.Aim.CalibrateAimDirection(from, hero.IAimTargetLogicUpdate) : hero.ShootDirection) is not { } way) return;
        if (MathF.Abs(way.X) > Sideways) hero.direction = way.X > 0 ? CharacterDirection.RIGHT : CharacterDirection.LEFT;
        hero.ShootDirection = way;
        hero.UpdateDirection();
        TurnPoints();
    }

    /// <summary>With nobody in sight, or only somebody whom a level move can't reach, he turns to whom he has just met: he may have run so far past him that the picture has left him behind.</summary>
    protected void TurnToMet()
    {
        VarnoCharacter hero = Hero;
        if (!hero.UseAutoAim || !_met.IsFresh || hero.IAimTargetLogicUpdate is { } target && MathF.Abs(target.AimPosition.Y - Middle.Y) < ArmsLength) return;
        hero.direction = Caught.X < Here.X ? CharacterDirection.LEFT : CharacterDirection.RIGHT;
        hero.UpdateDirection();
    }

    /// <summary>His body hits whoever it touches, until the skill ends. It pays like a shot.</summary>
    protected internal void EnableColliderBullet() => EnableColliderBullet(false);

    /// <inheritdoc cref="EnableColliderBullet()"/>
    /// <param name="byLink">By the row that hangs on the running one.</param>
    internal void EnableColliderBullet(bool byLink)
    {
        VarnoCharacter hero = Hero;
        if (hero.BulletCollider is not { } body) return;
        if (_bodyEnds != int.MaxValue) EndBody();
        Load(body, byLink && Running.LinkOf(Row) is { } linked ? linked : Row, Running);
        _met.Forget();
        body.HitCallback = met =>
        {
            // Pots break, and stop nobody. Nor does a drawer that nothing hurts: he may stand on it.
            if (Who(met) is not { } who || who is EnemyControllerBase { CanBeCrushed: false, AllowAutoAim: false }) return;
            _met.Meet(who, met as Collider2D);
            if (met is Collider2D struck) _now?.Striking?.Invoke(who, struck);
            if (_now is { Pause: > 0 and var seconds }) StartHitPause(seconds);
        };
        body.Active(hero.TargetMask);
        _light.Ready(Act.Rush, body.GetBulletData, Here);
        if (_now?.Cost == Cost.AtShot) Pay();
    }

    /// <summary>The running row acts on all heroes of his side who are near, and on himself. Its area stands free: his own would leave him out.</summary>
    /// <param name="byLink">Or the row that hangs on it.</param>
    protected void HelpFriends(bool byLink = false)
    {
        _help ??= new SceneObject("Help").Add<CollideBullet>();
        Load(_help, (byLink ? Running.LinkOf(Row) : null) ?? Row, Running);
        _help.Active(Here, default, 1 << Hero.SceneObject.Layer);
    }

    /// <summary>Whom a shot has met; none if it was a wall or a pot.</summary>
    protected internal static StageObjBase? Who(object? met) => (met as Collider2D)?.SceneObject.Get<StageObjParam>()?.tLinkSOB;

    /// <summary>He has hit somebody with his body since he last began to.</summary>
    protected internal bool HasMet => _met.IsAny;

    /// <summary>Whom he met first.</summary>
    protected StageObjBase? CaughtOne => _met.Who;

    /// <summary>That one is still there.</summary>
    protected bool HasCaught => _met.IsThere;

    /// <summary>Where the one is whom he met first, at his own height: by then he may have run on past him.</summary>
    protected Vector3 Caught => CaughtAt(Here.Y);

    /// <summary>The same, as near to a height as that one's body reaches.</summary>
    protected Vector3 CaughtAt(float height) => _met.At(Here with { Y = height });

    /// <summary>Where he stands in this tick. He is drawn there only when the next one comes.</summary>
    protected Vector3 Here => Hero.Controller.LogicPosition.vec3;
    /// <summary>The middle of his body there.</summary>
    protected Vector3 Middle => Here + Hero.AimPosition - Hero.Transform.Position;

    /// <summary>Readies an area for one use: by that row, and as strong as that slot.</summary>
    protected internal void Load(CollideBullet area, SKILL_TABLE row, WeaponStruct slot)
    {
        VarnoCharacter hero = Hero;
        area.UpdateBulletData(row, hero.sPlayerName, hero.GetNowRecordNO(), hero.Shots.nBulletRecordID++, (int)hero.direction);
        area.SetBulletAtk(slot.weaponStatus, hero.selfBuffManager.sBuffStatus);
        area.BulletLevel = slot.SkillLV;
    }

    /// <summary>His body hits for one tick more: only then he is where his way ends.</summary>
    protected internal void DisableColliderBullet() => _bodyEnds = NowFrame + 1;

    internal void KeepColliderBullet() => _bodyEnds = int.MaxValue;

    private void EndBody()
    {
        _bodyEnds = int.MaxValue;
        Hero.BulletCollider?.BackToPool();
    }

    /// <summary>Holds him still for a moment. A second one changes nothing.</summary>
    protected void StartHitPause(float seconds)
    {
        if (_pause.IsOn) return;
        _pause.Begin(seconds);
        HoldTrail(true);
        OnHitPauseStateChangedEvent?.Invoke(true);
    }

    private void TendHitPause()
    {
        if (!_pause.IsOver) return;
        // A flight or a cut that hits hold goes on where it was.
        if (_now is { Ending: >= 0 })
        {
            _since += _pause.Passed;
            _ends += _pause.Passed;
        }
        _pause.End();
        HoldTrail(false);
        OnHitPauseStateChangedEvent?.Invoke(false);
    }

    private void BreakHitPause()
    {
        if (!_pause.IsOn) return;
        _pause.Break();
        HoldTrail(false);
    }
}
