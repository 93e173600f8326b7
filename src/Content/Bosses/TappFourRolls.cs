using static Varno.Content.Bosses.Tapp.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Tapp, who has found three more rolls of himself. Every other time that he does something he calls one or two of them: they can't be hurt, act on the wall, and go.
/// What they do is in their row.
/// </summary>
public sealed class TappFourRolls : Tapp
{
    private const int ForPins = 4, ForTongues = 5, ForTails = 6, Acts = 2, Apart = 1000;
    private const float Low = 2.6f;
    private const MainStatus Leaves = MoveToPos + 1;
    /// <summary>How he looks, and how his copies do: nobody has painted the paper yet.</summary>
    private const int Painted = -1, Print = 0;

    [Part("Copied")] private readonly Transform _copied = null!;

    private bool _calls;
    /// <summary>What he still does, which only the host knows, and how often he has come to shoot with his tail.</summary>
    private int _acts, _tails;
    /// <summary>Milliseconds that it leaves to the one before it.</summary>
    private int _waits;
    private MainStatus _last, _act;
    private Vector3 _post;

    private bool IsCopy => AiState != AI_STATE.mob_001;
    public override bool AllowAutoAim { get => !IsCopy && base.AllowAutoAim; set => base.AllowAutoAim = value; }
    protected override int Pause => base.Pause + (_acts == Acts ? _waits : 0);
    protected override bool IsAlone => IsCopy || !Fight.Now.Foes.Exists(entry => entry.mEnemy is TappFourRolls { IsCopy: true, InGame: true });
    /// <summary>Near or far, he does what he likes.</summary>
    protected override float TongueReach => 0;
    /// <summary>Somebody else keeps an eye on people.</summary>
    protected override Vector3 Mark => NowPos + Toward(NowPos);
    /// <summary>A copy that shoots twice changes corners as he does, so that nobody hangs before him.</summary>
    protected override Vector3 TailPlace => !IsCopy ? base.TailPlace : _tails < Acts ? NowPos : OtherCorner;

    protected override void OnSpawned()
    {
        (_calls, _last, _waits) = (true, Idle, 0);
        // Shots go by his copies.
        SceneObject.Layer = Layers.Number(IsCopy ? "RenderEnemy" : "Enemy");
        base.OnSpawned();
        _copied.SceneObject.IsOn = IsCopy;
        Look?.UpdateTex(IsCopy ? Print : Painted);
        if (!IsCopy) return;
        Controller.SetLogicPosition(Controller.LogicPosition - new VInt3(new Vector3(0, ComesFrom, 0)));
        (_acts, _tails) = (Acts, 0);
        Joins(NowPos);
    }

    /// <summary>Paste still drips from a copy. Whoever sees it spares his shots.</summary>
    protected override void Hides(bool hides)
    {
        base.Hides(hides);
        _copied.SceneObject.IsOn = IsCopy && !IsAway;
    }

    /// <summary>His post in the pattern.</summary>
    private void Joins(Vector3 post)
    {
        _post = post;
        Go(MoveToPos);
    }

    protected override void Statuses()
    {
        base.Statuses();
        On(MoveToPos, "run_loop").Enter(() => { Motion.IgnoreGravity = true; Hides(true); MoveTo(_post, MoveSpeed); }).Until(Arrived).Then(WallIdle);
        On(Leaves).Then(BackToPool);
        // While a copy is busy he rains where everybody sees him.
        On(Spike, 5, "run_loop").Enter(() => MoveTo(NowPos with { Y = Room.Min.Y + Low }, MoveSpeed)).Until(Arrived).Then(6);
        On(Spike, 6, "skill_04_loop").Enter(() => Hides(false)).Empties(Pin, LetPinFall).Until(PinsAreOver).Then(4);
    }

    protected override Enum NextMove()
    {
        if (!IsCopy) return NextOfHis();
        if (_acts-- < 1) return Leaves;
        if (AiState == AI_STATE.mob_003) return WallTongue;
        if (AiState == AI_STATE.mob_004) return WallMoveTop;
        // The one that comes with the pins has a choice. Once it is down it leaps.
        if (Is(Idle)) return Jump;
        if (_acts == Acts - 1) _act = VarnoBattleUtility.Random(0, 3) switch { 0 => WallTongue, 1 => WallMoveTop, _ => WallToFall };
        if (_act == WallToFall) _acts++;
        return _act;
    }

    /// <summary>Up on the wall or down again he does something before he leaves; no copy leaps along with him, and none joins him for a second rain in a row.</summary>
    private MainStatus NextOfHis()
    {
        MainStatus next;
        do next = (MainStatus)base.NextMove();
        while (IsWay(next) && IsWay(_last) || !_calls && (next == Jump || next == Spike && _last == Spike));
        return next;
    }

    private static bool IsWay(MainStatus move) => move is JumpToWall or WallToFall;

    /// <summary>All players' copies count along.</summary>
    protected override void Begin(int status)
    {
        _last = (MainStatus)status;
        if (!IsWay(_last)) _calls = !_calls;
        if (!IsCopy) DestroyAllSpawnedMob();
        base.Begin(status);
        // Whoever lets go of the wall is seen.
        if (Is(WallToFall)) Hides(false);
    }

    protected override void Called(MainStatus move)
    {
        if (IsCopy && move == WallMoveTop) _tails++;
        if (IsCopy || !_calls) return;
        float high = Room.Min.Y + 4, side = Room.Width / 4;
        Sound("tapp_match");
        if (move == Spike)
        {
            Call(ForPins, new(Inside(NowPos.X + (NowPos.X > Room.Center.X ? -InSight : InSight)), high, 0));
            Go(Spike, 5);
        }
        else if (move == WallMoveTop) Call(ForTails, new(Inside(Quarry.X + (Quarry.X > Room.Center.X ? InSight : -InSight)), high, 0));
        else
        {
            Call(ForTongues, new(Room.Center.X - side, high, 0));
            Call(ForTongues, new(Room.Center.X + side, high, 0), Apart);
        }
    }

    /// <summary>Once in three times that he rains alone, a copy joins him, and it goes on.</summary>
    protected override bool IsJoined()
    {
        if (IsCopy || _calls || Dice.Range(0, 3) > 0) return false;
        _calls = true;
        Called(Spike);
        return true;
    }

    private void Call(int slot, Vector3 post, int waits = 0)
    {
        if (Summon(slot, NowPos) is not TappFourRolls copy) return;
        copy._waits = waits;
        copy.Joins(post);
    }

    /// <summary>Only he himself can be hurt.</summary>
    public override int Hurt(HurtPassParam hit) => IsCopy && Hp > 0 ? Hp : base.Hurt(hit);

    public override void DeadBehavior(HurtPassParam hit)
    {
        if (IsCopy) BackToPool();
        else
        {
            DestroyAllSpawnedMob();
            base.DeadBehavior(hit);
        }
    }
}
