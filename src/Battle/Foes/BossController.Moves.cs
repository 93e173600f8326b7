using System.Globalization;

namespace Varno.Battle;

public abstract partial class BossController
{
    /// <summary>No status, but the news that somebody comes.</summary>
    private const int Called = -2;
    /// <summary>Thousandths a second. Whoever hangs higher than that takes him can't be seen.</summary>
    private const int HighestLeap = 14_000;
    private const float Girth = 1.2f, Slowest = 0.2f;

    private readonly HelpCalls _help = new();

    /// <summary>Seconds since the phase began.</summary>
    protected float Seconds => AiTimer.GetMillisecond() / 1000f;

    /// <summary>
    /// He leaps and hangs in the air as long as the returned phase lasts; then he comes down and lands. "falls" says more about the way down; who hides up there isn't seen.
    /// </summary>
    protected Phase Hangs<S>(S leap, string clip, Action rises, float height = float.MaxValue, Action<Phase>? falls = null, bool isSeen = true) where S : struct, Enum
    {
        Move(leap, "jump", "landing").Enter(rises).Enter(() => { if (isSeen) StayInSight(); }).Until(() => NowPos.Y > Room.Min.Y + height || Motion.Velocity.y <= 0).Then(3);
        Phase fall = On(leap, 4, "fall_loop").Enter(() => Motion.IgnoreGravity = false);
        falls?.Invoke(fall);
        Lands(leap, fall);
        Phase hang = On(leap, 3, clip).Enter(() => (Motion.Velocity, Motion.IgnoreGravity) = (VInt3.zero, true));
        hang.Then(4);
        return hang;
    }

    /// <summary>A lower leap leads as far in less time.</summary>
    private void StayInSight()
    {
        VInt3 speed = Motion.Velocity;
        if (speed.y > HighestLeap) Motion.Velocity = new((int)((long)speed.x * speed.y / HighestLeap), HighestLeap, speed.z);
    }

    /// <summary>A leap, with so many thousandths of a unit a second upward, that comes down there, or as near as the walls allow.</summary>
    protected void LeapTo(float x, int rise)
    {
        float way = Math.Clamp(x, Room.Min.X + Girth, Room.Max.X - Girth) - NowPos.X;
        if (way != 0) UpdateDirection(MathF.Sign(way));
        Motion.Velocity = Motion.CalculateJumpVelocity((int)(MathF.Abs(way) * 1000), 0, rise);
    }

    /// <summary>The same onto a ledge, if it is no higher than he leaps: he is over it sooner than over the floor.</summary>
    protected void LeapOnto(Vector3 place, int rise)
    {
        LeapTo(place.X, rise);
        float up = rise / 1000f, high = MathF.Max(0, place.Y - NowPos.Y), pull = Math.Abs(VarnoBattleUtility.FP_Gravity.i) / 1000f;
        Motion.Velocity.x = (int)(Motion.Velocity.x * 2 * up / (up + MathF.Sqrt(MathF.Max(0, up * up - 2 * pull * high))));
    }

    /// <summary>From where he hangs, he falls so that he comes down there.</summary>
    protected void FallTo(float x)
    {
        float gravity = Math.Abs(VarnoBattleUtility.FP_Gravity.i) / 1000f, time = MathF.Sqrt(2 * MathF.Max(0, NowPos.Y - Room.Min.Y) / gravity);
        Motion.Velocity = new((int)((x - NowPos.X) / MathF.Max(time, Slowest) * 1000), 0, 0);
    }

    /// <summary>He is gone for a moment: nobody can hit him, aim at him or run into him.</summary>
    protected bool IsAway
    {
        get;
        set
        {
            if (field == value) return;
            field = IsInvincible = VanishStatus = value;
            TakePart(!value);
            if (value) _body.BackToPool();
            else if (InGame && Hp > 0) Body(BodySlot);
        }
    }

    private string _readies = "";
    /// <summary>A move has begun, and nothing has been heard of it yet.</summary>
    private bool _isQuiet;

    /// <summary>Heard as a move begins, unless that one begins with a sound of its own: whoever looks elsewhere knows that something comes.</summary>
    protected void Readies(string cue) => _readies = cue;

    private void GetReady()
    {
        if (_isQuiet && _readies.Length > 0 && Hp > 0 && !IsAtRest) Sound(_readies);
        _isQuiet = false;
    }

    public override void PlaySE(string s_acb, string cueName, float delay = 0, bool ForceTrigger = false)
    {
        // What ends tells nothing of what begins.
        _isQuiet &= cueName.EndsWith("_stop", StringComparison.Ordinal);
        base.PlaySE(s_acb, cueName, delay, ForceTrigger);
    }

    private int _callsEvery;

    /// <summary>He is in the form in which guests come whenever he calls, if the stage has a line "called 999" for them.</summary>
    protected virtual bool HasCompany => AiState == AI_STATE.mob_002;

    /// <summary>In that form he calls them at this moment, or those who answer another number; but not if he has done so less than so many seconds ago.</summary>
    protected void CallCompany(int every = 0, int calls = Summons)
    {
        if (!HasCompany) return;
        if (every > 0) _help.Call(Transform, every * 1000, calls, first: true);
        else VarnoBattleUtility.CallSummonEnemyEvent(Transform, calls);
    }

    /// <summary>In that form he calls them once in so many seconds, whatever he is doing.</summary>
    protected void CallsCompany(int every) => _callsEvery = every * 1000;

    /// <inheritdoc cref="HelpCalls.Call"/>
    protected bool CallHelp(int every, int calls = Summons) => _help.Call(Transform, every, calls);

    /// <summary>Calls one of his own, whom the row of that slot names; none when there are enough.</summary>
    protected EnemyControllerBase? Summon(int slot, Vector3 at, int side = 0, Action<EnemyControllerBase>? before = null) =>
        SpawnSubMob((int)EnemyWeapons[slot].BulletData!.f_EFFECT_X, at, side == 0 ? Side : side, before);

    /// <summary>Somebody comes where a shot has ended, or long after the move that has sent it: for all players when and where the host sees that.</summary>
    protected void SummonForAll(int slot, Vector3 at, int side = 0)
    {
        VInt3 place = new(at);
        if (!StageUpdate.gbIsNetGame) Comes(slot, at, side);
        else if (StageUpdate.bIsHost) StageUpdate.RegisterSendAndRun(sNetSerialID, Called, string.Create(CultureInfo.InvariantCulture, $"{slot},{place.x},{place.y},{side}"));
    }

    /// <summary>He comes now.</summary>
    protected virtual void Comes(int slot, Vector3 at, int side) => Summon(slot, at, side);

    public override void UpdateStatus(int nSet, string smsg, Callback? tCB)
    {
        if (nSet != Called) base.UpdateStatus(nSet, smsg, tCB);
        else if (InGame && Hp > 0 && smsg.Split(',') is [var slot, var x, var y, var side])
            Comes(int.Parse(slot, CultureInfo.InvariantCulture), new VInt3(int.Parse(x, CultureInfo.InvariantCulture), int.Parse(y, CultureInfo.InvariantCulture), 0).vec3, int.Parse(side, CultureInfo.InvariantCulture));
    }

    /// <summary>From there to the middle of his target, or straight ahead when he has none. He aims where it was a moment ago: whoever moves gets away.</summary>
    protected Vector3 Toward(Vector3 from) => Target is { } prey && Exists(prey) ? (_gaze.PlaceOf(prey) - from) with { Z = 0 } : Ahead;

    /// <summary>A shot at his target. It ends a little beyond the place where he has seen it: whoever goes on gets away.</summary>
    protected BulletBase? FireAt(int slot, Vector3 from) => FireAlong(slot, from, Toward(from));

    /// <summary>The same at where it was when he warned: on the way that a line has shown.</summary>
    protected BulletBase? FireAlong(int slot, Vector3 from, Vector3 way)
    {
        BulletBase? shot = Fire(slot, from, way);
        if (shot is BasicBullet { GetBulletData: { n_TRACKING: 0 } row } flies && Exists(Target)) flies.FreeDISTANCE = MathF.Min(row.f_DISTANCE, way.Length() + Beyond);
        return shot;
    }
}
