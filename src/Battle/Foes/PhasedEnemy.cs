using System.Runtime.CompilerServices;

namespace Varno.Battle;

/// <summary>
/// A foe that goes from status to status. Its class lists them once, in the order in which they are played;
/// the last entry for a phase counts, so an heir replaces single steps.
/// </summary>
public abstract partial class PhasedEnemy : EnemyControllerBase
{
    private readonly Dictionary<int, Phase> _phases = [];
    private readonly List<(SceneObject Part, int[] During)> _wielded = [];
    private Phase? _now;
    private int _entries, _ends, _event, _ticks, _turns;

    /// <summary>Lists what it does.</summary>
    protected abstract void Statuses();
    /// <summary>It begins with its status 0.</summary>
    protected override void OnSpawned() => Go(0, 0);
    /// <summary>How often the clip has played: .5 is half of the first time.</summary>
    protected float Played { get; private set; }
    protected Vector3 NowPos => Controller.LogicPosition.vec3;
    protected bool Grounded => Controller.Collisions.below;
    protected bool AtWall => Motion.AtPit || (direction == CharacterDirection.LEFT ? Controller.Collisions.left : Controller.Collisions.right);
    /// <summary>1 to the right, -1 to the left.</summary>
    protected int Side => direction == CharacterDirection.LEFT ? -1 : 1;
    protected Vector3 Ahead => new(Side, 0, 0);
    /// <summary>The side at which its target stood when that was decided: the same in all games.</summary>
    protected int TargetSide => TargetPos.x > Controller.LogicPosition.x ? 1 : -1;
    private static int Frame => GameLogicUpdateManager.GameFrame;

    // What a foe lists in Statuses.

    /// <summary>It sees as far as this slot shoots; all others, as far as their row says.</summary>
    protected virtual int? SeesBy => null;
    public override void UpdateEnemyID(int id)
    {
        AI_STATE before = AiState;
        base.UpdateEnemyID(id);
        // Out of the pool it may come in another form, which lists other things.
        if (AiState != before) _phases.Clear();
        if (SeesBy is { } slot) Eyes!.UpdateAimRange(EnemyWeapons[slot].BulletData!.f_DISTANCE);
    }

    protected Phase On<S>(S status, string? clip = null) where S : struct, Enum => On(status, 0, clip);
    protected Phase On<S>(S status, int phase, string? clip = null) where S : struct, Enum
    {
        int s = Number(status);
        return _phases[Key(s, phase)] = new() { Owner = this, Status = s, Number = phase, Clip = clip is null ? 0 : NameHash.Of(clip) };
    }

    /// <summary>Its hands tell what comes: it has that only in these.</summary>
    protected void Wields<S>(Transform part, params S[] during) where S : struct, Enum => _wielded.Add((part.SceneObject, [.. during.Select(Number)]));

    /// <summary>An heir does none of these.</summary>
    protected void Omits<S>(params S[] moves) where S : struct, Enum
    {
        foreach (int phase in _phases.Keys.Where(phase => moves.Any(move => Number(move) == phase >> 8)).ToArray()) _phases.Remove(phase);
    }

    /// <summary>Whether it can begin that status. Its enum may also name those of its heirs.</summary>
    public bool Does<S>(S status) where S : struct, Enum => _phases.ContainsKey(Key(Number(status), 0));
    public bool Is<S>(S status) where S : struct, Enum => IsIn(Number(status));
    /// <summary>A script waits until it does something: a status, and one phase of it or any (-1).</summary>
    public override bool CheckActStatus(int status, int phase) => _now is { } now && now.Status == status && (phase < 0 || now.Number == phase);
    /// <summary>It waits for the next decision.</summary>
    private protected bool IsAtRest => _now is null or { Next: null };
    private protected bool IsIn(int status) => _now?.Status == status;
    /// <summary>Something that it strikes with is in play.</summary>
    private protected bool IsStriking => _now is { } now && Array.Exists(now.Parts, static part => part is CollideBullet { IsActivate: true });

    public void Go<S>(S status, int phase = 0) where S : struct, Enum => Go(Number(status), phase);

    /// <summary>Lets the class list what it does, once. False when it does nothing.</summary>
    private protected bool List()
    {
        if (_phases.Count > 0) return true;
        _wielded.Clear();
        Statuses();
        return _phases.Count > 0;
    }

    internal void Go(int status, int phase)
    {
        List();
        if (!_phases.TryGetValue(Key(status, phase), out Phase? next)) return;
        Phase? old = _now;
        int entry = ++_entries;
        (_now, _event, _ticks, Played) = (next, 0, 0, 0);
        if (next.Wait >= 0) _ends = Frame + next.Wait;
        if (old is not null) Off(old, next);
        if (old is not null && old.Status != status) CallAnimationCB();
        if (old?.Status != status)
        {
            foreach ((SceneObject part, int[] during) in _wielded) part.IsOn = Array.IndexOf(during, status) >= 0;
            Changes(status);
        }
        foreach (Component part in next.Parts) Switch(part, true);
        next.Entering?.Invoke();
        if (entry != _entries) return;
        AiTimer.TimerStart();
        if (next.Clip != 0) Animator?.Play(next.Clip, 0, 0);
    }

    /// <summary>Another status begins, decided or by itself.</summary>
    private protected virtual void Changes(int status) { }

    private void Off(Phase old, Phase? next)
    {
        if (old.Leans && next is not { Leans: true }) Lean(0);
        if (old.HoldsDown && next is not { HoldsDown: true }) LetJump(true);
        if (old.Tall != 1 && next?.Tall != old.Tall) Stretch(1);
        if (old.Hum is { } hum && next?.Hum != hum) PlaySE("BossSE", hum.Replace("_lp", "_stop", StringComparison.Ordinal));
        foreach (Component part in old.Parts)
            if (next is null || Array.IndexOf(next.Parts, part) < 0) Switch(part, false);
    }

    public override void LogicUpdate()
    {
        if (!Activate) return;
        LookOut();
        base.LogicUpdate();
        if (InGame && !IsHeld) PlayPhase();
        Remember();
    }

    private protected void PlayPhase()
    {
        if (_now is not { } now) return;
        Played = Animator?.Current().NormalizedTime ?? 1;
        int entry = _entries;
        now.Ticking?.Invoke();
        if (entry != _entries || !InGame) return;
        if (_event < now.Events.Count && Played > now.Events[_event].Time)
        {
            now.Events[_event++].Do();
            return;
        }
        if (now.Next is null) return;
        if (!(now.Over is not null ? now.Over() || ++_ticks > Patience : now.Wait >= 0 ? Frame >= _ends : now.Clip == 0 || Played > 1)) return;
        if (now.Turning > 0) Face(-Side);
        now.Next();
    }

    /// <summary>So many ticks a phase waits for what shall end it; then it goes on all the same.</summary>
    private protected virtual int Patience => int.MaxValue;

    protected override void OnGone()
    {
        if (_now is { } now) Off(now, null);
        (_now, _decided, _heldSince, _turns, _looks, _meant, _told) = (null, default, null, 0, null, null, null);
        Forget();
        _entries++;
    }

    private protected static int Number<S>(S status) where S : struct, Enum => Unsafe.As<S, int>(ref status);
    private static int Key(int status, int phase) => status << 8 | phase;

    /// <summary>Shows a part or lets it work, or ends that.</summary>
    internal static void Switch(Component part, bool on)
    {
        switch (part)
        {
            case ParticleSystem particles when on: particles.Play(); break;
            case ParticleSystem particles: particles.Stop(); break;
            // Boxes that hurt are armed with a row.
            case CollideBullet when on: break;
            case CollideBullet box: box.BackToPool(); break;
            default: part.ComponentEnabled = on; break;
        }
    }

    // Talks.

    private int? _heldSince;

    /// <summary>A talk or a script stops it in the middle of whatever it does. Whoever only stands there breathes on, and Wardens have entrances of their own.</summary>
    public override void enemylock()
    {
        if (InGame && Activate && !IsWarden)
        {
            _heldSince = Frame;
            AiTimer.TimerPause();
            if (!IsResting && Animator is { } animator) animator.Speed = 0;
        }
        base.enemylock();
    }

    /// <summary>It goes on from there, as if no time had passed.</summary>
    public override void Unlock()
    {
        base.Unlock();
        if (_heldSince is not { } since || !Activate) return;
        _heldSince = null;
        AiTimer.TimerResume();
        if (Animator is { } animator) animator.Speed = 1;
        int missed = Frame - since;
        (_ends, _late, _turns) = (_ends + missed, _late + missed, _turns + missed);
        FoeMemory.Delay(this, missed);
    }

    // Stuns.

    private (int During, int After)? _stunned;

    /// <summary>It shows a status of its own while it is stunned, and goes on with another one.</summary>
    protected void Stunned<S>(S during, S after) where S : struct, Enum => _stunned = (Number(during), Number(after));
    protected override bool PlaysStun => _stunned is not null;

    public override void SetStun(bool enable, bool bCheckOtherObj)
    {
        bool changes = enable != IsStun;
        base.SetStun(enable, bCheckOtherObj);
        if (changes && InGame && _stunned is { } status) Go(enable ? status.During : status.After, 0);
    }

    // Decisions.

    /// <summary>On the host, while nothing else is on its way: lets all players' copies begin a status.</summary>
    protected void Decide<S>(S status, int number = 0, string? text = null) where S : struct, Enum
    {
        if (CheckHost()) UploadEnemyStatus(Number(status), number, text);
    }

    public override void UpdateStatus(int nSet, string smsg, Callback? tCB)
    {
        if (nSet == Means)
        {
            _meant = smsg;
            if (!StageUpdate.bIsHost) _told = smsg;
            return;
        }
        _decided = (nSet, smsg);
        Hear(nSet, smsg.StartsWith('{') ? JsonHelper.Deserialize<NetSyncData>(smsg) : null);
    }

    /// <summary>Thousandths of a unit that the same lift may be apart in two games.</summary>
    private const int LiftsDiffer = 500;

    internal override void Hear(int status, NetSyncData? said)
    {
        bool isOwn = bWaitNetStatus;
        bWaitNetStatus = false;
        if (Hp < 1 || !InGame) return;
        // Who only tells of a hit may see it elsewhere.
        if (said is not null && !IsForAll(status))
        {
            VInt3 place = new(said.SelfPosX, said.SelfPosY, said.SelfPosZ);
            // Whoever has decided it on a lift is still on it, and a friend's lift has another height by now.
            if (isOwn) place += TakenSinceDecision;
            else if (Controller.IsTaken && Math.Abs(place.y - Controller.LogicPosition.y) < LiftsDiffer) place.y = Controller.LogicPosition.y;
            if (place != Controller.LogicPosition) SetRight(place);
            TargetPos = new(said.TargetPosX, said.TargetPosY, said.TargetPosZ);
            // Whom the host has named, or else whoever is at that place, is the target for everybody.
            if (said.sTarget is { Length: > 0 } id) (_meant, _told, Target) = (id, id, StageUpdate.GetSOBByNetSerialID(id) is VarnoCharacter { Hp: > 0 } hero ? hero : StageUpdate.GetNearestPlayerByVintPos(TargetPos, 0) ?? Target);
            LastCalled = Math.Max(LastCalled, said.nCalled);
            if (said.nSide != 0 && Math.Sign(said.nSide) != Side) UpdateDirection(Math.Sign(said.nSide));
            Forget();
        }
        Heard = said;
        Begin(status);
        Heard = null;
    }

    /// <summary>What the decision that begins says beside its number.</summary>
    protected NetSyncData? Heard { get; private set; }

    /// <summary>A decision has come.</summary>
    protected virtual void Begin(int status) => Go(status, 0);

    /// <summary>One of its hands has caught somebody: all players' copies hold him from now on.</summary>
    internal void TellCaught(CatchPlayerTool hand, VarnoCharacter hero)
    {
        if (_now is { } now) RoomNews.TellCaught(hero, this, Array.IndexOf(Hands, hand), now.Status, now.Number);
    }

    internal void TellFreed(CatchPlayerTool hand, VarnoCharacter hero) => RoomNews.TellFreed(hero, this, Array.IndexOf(Hands, hand));

    /// <summary>He is free in his own game.</summary>
    internal void HearFreed(VarnoCharacter hero, int hand)
    {
        if (Hands.ElementAtOrDefault(hand) is { } grip && grip.TargetVC == hero) grip.ReleaseTarget();
    }

    /// <summary>He was caught in his own game. Here that move may have gone on without him: then it goes back to that moment.</summary>
    internal void HearCaught(VarnoCharacter hero, int hand, int status, int phase, VInt3 place)
    {
        if (Hp < 1 || !InGame || _now is not { } now || Hands.ElementAtOrDefault(hand) is not { } grip) return;
        // Both were near enough: then it has the same one everywhere.
        if (grip.IsCatching && string.CompareOrdinal(grip.TargetVC!.sNetSerialID, hero.sNetSerialID) < 0) return;
        if (now.Number != phase && now.Status == status || now.Status == 0 && status == _decided.Status) Go(status, phase);
        if (Vector3.Distance(place.vec3, NowPos with { Z = 0 }) < MostBehind) SetRight(place);
        grip.Hold(hero);
    }

    /// <summary>No more than that lies between two copies.</summary>
    private const float MostBehind = 5;

    // Whom it fights.

    /// <summary>The nearest hero, however far away.</summary>
    protected VarnoCharacter? NearestOfAll => Agreed(static foe => StageUpdate.GetNearestPlayerByVintPos(foe.Controller.LogicPosition, 0, foe.Told));

    /// <summary>Takes the nearest hero whom it sees as its target.</summary>
    protected bool Seek() => (Target = Agreed(static foe => foe.Seen)) is not null;

    private VarnoCharacter? Seen
    {
        get
        {
            if (Eyes?.GetClosestPlayer(Told ?? Target) is { } seen) return IsLeftBehind(seen) ? null : seen;
            return SeeksFarOff && HasComeToFight || ShootsFar ? StageUpdate.GetNearestPlayerByVintPos(Controller.LogicPosition, 0) : null;
        }
    }

    /// <summary>No status, but the news that it means somebody else.</summary>
    internal const int Means = -3;

    /// <summary>How it looks for whom it fights, once it has.</summary>
    private Func<PhasedEnemy, VarnoCharacter?>? _looks;
    /// <summary>Whom it means in all games, and whom the host has told last: a hero's id, empty for nobody, or none before that.</summary>
    private string? _meant, _told;

    private VarnoCharacter? Told => _told is { Length: > 0 } id ? StageUpdate.GetSOBByNetSerialID(id) as VarnoCharacter : null;

    /// <summary>
    /// Each game sees its own player a moment ahead, and would find somebody else between two friends. So the host alone looks, in each tick,
    /// and from the moment at which the others have heard of it all copies mean the same one.
    /// </summary>
    private VarnoCharacter? Agreed(Func<PhasedEnemy, VarnoCharacter?> looks)
    {
        if (!StageUpdate.gbIsNetGame) return looks(this);
        _looks = looks;
        if (_meant == "") return null;
        return _meant is not null && StageUpdate.GetSOBByNetSerialID(_meant) is VarnoCharacter { Hp: > 0, Activate: true, AllowAutoAim: true } hero ? hero : looks(this);
    }

    private void LookOut()
    {
        if (_looks is not null && StageUpdate.bIsHost && (_looks(this)?.sNetSerialID ?? "") is var id && id != _told) StageUpdate.RegisterSendAndRun(sNetSerialID, Means, _told = id);
    }

    /// <summary>A fight or a Warden holds the picture, and it stands outside: whoever fights there would be hit by nobody whom he sees.</summary>
    private bool IsLeftBehind(VarnoCharacter hero)
    {
        if (hero != StageUpdate.GetMainPlayerVC() || !Fight.Now.IsHeld) return false;
        Arena picture = Arena.Picture;
        return (NowPos.X < picture.Min.X || NowPos.X > picture.Max.X || NowPos.Y < picture.Min.Y || NowPos.Y > picture.Max.Y) && !HasComeToFight;
    }

    /// <summary>It comes nearer to whoever it fights, also from the other end of the picture, where its eyes don't reach him.</summary>
    protected virtual bool SeeksFarOff => false;
    /// <summary>It stays where it is. Once only such foes are left of a fight, they look through the whole picture, and now and then shoot as far.</summary>
    protected virtual bool Snipes => SeesBy is not null;

    /// <summary>It belongs to a fight that holds the picture.</summary>
    private bool HasComeToFight
    {
        get
        {
            foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
                if (entry.mEnemy == this) return IsOfFight(entry);
            return false;
        }
    }

    /// <summary>Nobody is left of its fight who comes nearer, and it hasn't shot for a while.</summary>
    protected virtual bool ShootsFar
    {
        get
        {
            if (!Snipes || !HasComeToFight || SeesBy is { } slot && EnemyWeapons[slot].LastUseTimer is var last && last.IsStarted() && last.GetMillisecond() < Waits) return false;
            foreach (StageUpdate.EnemyCtrlID entry in Fight.Now.Foes)
                if (IsOfFight(entry) && entry.mEnemy is { Hp: > 0 } and not PhasedEnemy { Snipes: true }) return false;
            return true;
        }
    }

    /// <summary>Milliseconds from one such shot to the next, at least.</summary>
    private const int Waits = 4000;

    /// <summary>Whoever has joined by himself has the whole stage.</summary>
    private static bool IsOfFight(StageUpdate.EnemyCtrlID entry) =>
        ((StageUpdate.EnemyCtrlID.Marks)entry.nEnemyBitParam & (StageUpdate.EnemyCtrlID.Marks.ShowHint | StageUpdate.EnemyCtrlID.Marks.Joined)) == StageUpdate.EnemyCtrlID.Marks.ShowHint;

    /// <summary>The nearest hero around it, whom it may fly to. Whoever has come to a fight finds him wherever he is.</summary>
    protected VarnoCharacter? NearestHero()
    {
        long range = HasComeToFight ? 0 : (long)(Eyes!.Range.X * 1000);
        return StageUpdate.GetNearestPlayerByVintPos(Controller.LogicPosition, range * range);
    }

    /// <summary>Takes the nearest hero within a sector ahead as its target, or else within the same one behind, and turns to him. Walls hide nobody, and whoever stands right in it is ahead.</summary>
    protected bool Notices(float distance, float angle)
    {
        VarnoCharacter? seen = null;
        float nearest = float.MaxValue;
        float steepest = SteadyMath.Tan(angle * (MathF.PI / 360));
        foreach (VarnoCharacter hero in Fight.Now.Players)
        {
            Vector3 eye = AimPosition, way = (Middle(hero) - eye) with { Z = 0 };
            Bounds body = hero.Legs.Collider2D.Bounds;
            float height = MathF.Abs(eye.Y - Math.Clamp(eye.Y, body.Min.Y, body.Max.Y));
            if (hero.Hp < 1 || !hero.AllowAutoAim || way.Length() >= distance || height > MathF.Max(MathF.Abs(way.X), Close) * steepest || IsLeftBehind(hero)) continue;
            // It looks behind it only when nobody is ahead.
            float far = way.Length() - (hero == Target ? EnemyAutoAimSystem.Clearly : 0) + (IsBehind(hero) ? distance : 0);
            if (far < nearest) (seen, nearest) = (hero, far);
        }
        if (seen is null) return false;
        Target = seen;
        UpdateDirection();
        return true;
    }

    /// <summary>Nobody is nearer than this to what it looks along.</summary>
    private const float Close = 0.5f;

    /// <summary>He has got behind it.</summary>
    protected bool IsBehind(VarnoCharacter who) => (who.Transform.Position.X - NowPos.X) * Side < -Same;
    /// <summary>How much higher he stands.</summary>
    protected float HeightOf(VarnoCharacter who) => who.Legs.LogicPosition.vec3.Y - NowPos.Y;
    protected float DistanceX(VarnoCharacter who) => MathF.Abs(who.Transform.Position.X - NowPos.X);
    protected static Vector3 Middle(VarnoCharacter who) => who.AimPosition;

    /// <summary>Faces its target, or a side.</summary>
    protected virtual void UpdateDirection(int force = 0)
    {
        if (force != 0) Face(force);
        else if (Target is { } prey && Exists(prey) && DistanceX(prey) > Same) Face(prey.Transform.Position.X > NowPos.X ? 1 : -1);
    }

    /// <summary>Whoever is so near above, below or in it is at neither side.</summary>
    private protected const float Same = 0.1f;
    /// <summary>Ticks between two turns at walls.</summary>
    private const int Breath = 6;
    /// <summary>Comes a unit far in a tick.</summary>
    private const int AStep = 20_000;

    // How it moves.

    /// <summary>Ahead at so many thousandths a second.</summary>
    protected void Advance(int speed) => Motion.Velocity.x = Side * speed;
    protected void Stop() => Motion.Velocity = VInt3.zero;
    protected void StopX() => Motion.Velocity.x = 0;
    /// <summary>Whether the next tick would lead over an edge where it shall stay up.</summary>
    protected bool LedgeAhead(int speed) => Motion.CheckMoveFall(new(Side * speed, 0, 0));
    /// <inheritdoc cref="LedgeAhead(int)"/>
    protected bool LedgeAhead() => Motion.CheckMoveFall(Motion.Velocity);

    /// <summary>Turns round when a wall or a pit ends its way, but not at once again: between two of them it would only flutter.</summary>
    protected bool TurnsAtWall()
    {
        if (!AtWall || Frame < _turns) return false;
        _turns = Frame + Breath;
        UpdateDirection(-Side);
        return true;
    }

    /// <summary>Whether a tick leads on to somebody: neither an edge nor a wall is before it, and he isn't there yet. A belt may carry it a step away from that wall before it comes back: it would only flutter.</summary>
    protected bool GetsNearer(VarnoCharacter who, int speed) => !IsAt(who, speed) && GetsOn(speed) && (Motion.Carried * Side >= 0 || !Motion.MeetsWall(Side * AStep));
    /// <summary>An edge is before it, or a wall has stopped it.</summary>
    protected bool IsStopped => AtWall || LedgeAhead();
    /// <summary>Whether neither an edge nor a wall would end its way at that speed, for whoever stands still.</summary>
    protected bool GetsOn(int speed) => !LedgeAhead(speed) && !Motion.MeetsWall(Side * speed);
    /// <summary>Whether one more tick at that speed would lead past him.</summary>
    protected virtual bool IsAt(VarnoCharacter who, int speed) => DistanceX(who) * 1000 <= speed * GameLogicUpdateManager.m_fFrameLen;

    /// <summary>A step toward whoever is nearest. False when there is nobody, or it gets no nearer to him.</summary>
    protected bool WalksUp(int speed)
    {
        if (!Seek()) return false;
        UpdateDirection();
        Advance(speed);
        return !IsAt(Target!, speed) && !IsStopped;
    }

    /// <summary>Stands until everybody begins that status, so that it does so at the same place in all games.</summary>
    protected void StopFor<S>(S status) where S : struct, Enum
    {
        StopX();
        Decide(status);
    }

    // How it attacks.

    /// <summary>Whether that slot may be used: never used yet, or given time enough. One sees first who uses it.</summary>
    protected bool IsReady(int slot) =>
        !TakesForm && (uint)slot < (uint)EnemyWeapons.Length && EnemyWeapons[slot] is var weapon && (!weapon.LastUseTimer.IsStarted() || weapon.LastUseTimer.GetMillisecond() > weapon.BulletData!.n_RELOAD);

    /// <summary>Where nobody else is left, the shot flies as far as its target is away.</summary>
    protected BulletBase? Fire(int slot, Vector3 from, Vector3 way)
    {
        float far = slot == SeesBy && Target is { } prey && Exists(prey) && ShootsFar ? Vector3.Distance(Middle(prey), from) + Beyond : 0;
        BulletBase? shot = Weapons.Shoot(slot, ShotFrom(from, way), way);
        if (shot is BasicBullet { GetBulletData: var row } flies && far > row.f_DISTANCE) flies.FreeDISTANCE = far;
        return shot;
    }

    protected BulletBase? Fire(int slot, Transform from, Vector3 way) => Fire(slot, from.Position, way);
    protected BulletBase? FireAhead(int slot, Vector3 muzzle) => Fire(slot, muzzle, Ahead);

    /// <summary>What flies on from its hand also meets whoever stands so close that the hand is behind him.</summary>
    protected virtual Vector3 ShotFrom(Vector3 hand, Vector3 way)
    {
        float middle = NowPos.X, reach = (hand.X - middle) * Side;
        if (reach is < 0 or > Longest || way.X * Side <= MathF.Abs(way.Y)) return hand;
        return Fight.Now.Players.Exists(hero => hero.Hp > 0 && (hero.Transform.Position.X - middle) * Side is var away && away > -Same && away < reach && hand.Y - hero.Transform.Position.Y is > 0 and < Tall) ? hand with { X = middle } : hand;
    }

    /// <summary>So much farther than to its target a shot flies.</summary>
    private protected const float Beyond = 1;
    /// <summary>No arm is longer, and no hero taller, with half a shot above his head.</summary>
    private const float Longest = 3, Tall = 2.3f;

    /// <summary>Lets a box hurt whoever touches it, until the foe goes.</summary>
    protected internal void Arm(CollideBullet box, int slot) => Weapons.Arm(box, slot, targetMask);
    /// <summary>The same for what does other foes good.</summary>
    protected void Help(CollideBullet box, int slot) => Weapons.Arm(box, slot, friendMask);
    /// <summary>The same for whoever is in its way, hero or foe.</summary>
    protected void Sweep(CollideBullet box, int slot) => Weapons.Arm(box, slot, targetMask | friendMask);
}
