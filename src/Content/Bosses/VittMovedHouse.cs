using static Varno.Content.Bosses.VittMovedHouse.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// Vitt after the move: he can't fight alone any more. He sends his cups out, one or two at a time, in twelve turns; in four of them a door pushes, and the hot cup comes along.
/// What his cups suffer, he suffers.
/// </summary>
public sealed class VittMovedHouse : Dresser
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Die }

    private const float Still = 0.4f;
    /// <summary>Slots of his cups; the last one is hot.</summary>
    private const int Orange = 0, Yellow = 1, Purple = 2, Black = 3, Hot = 4, None = -1;
    private static readonly Vector3 RightShelf = new(1.3f, 3.9f, 0), LeftShelf = new(-1.3f, 3.9f, 0), Counter = new(0, 2.5f, 0);

    /// <summary>Which door shuts (0 for none), and who comes from the right and the left shelf.</summary>
    private static readonly (int Door, int Right, int Left)[] Turns =
    [
        (0, Orange, None), (1, Yellow, None), (0, Purple, Black), (0, Black, Orange), (0, Yellow, None), (-1, Purple, None),
        (0, Orange, Yellow), (0, Purple, None), (1, None, Black), (-1, Orange, None), (0, Purple, Yellow), (0, Black, None),
    ];

    private readonly List<VittCup> _cups = [];
    private VittHotCup? _hot;

    protected override (float Way, float Seconds) Doors => (9.5f, 2.5f);
    protected override int Door => Turn.Door;
    private (int Door, int Right, int Left) Turn => Turns[(Decisions + Turns.Length - 1) % Turns.Length];
    private bool IsHotOut => _hot is { InGame: true, Rests: false };
    private bool CupsAreBack => _cups.TrueForAll(static cup => !cup.InGame);

    protected override void OnSpawned()
    {
        _hot = null;
        _cups.Clear();
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersWaiting(Debut, moves: "idle_loop").For(Still);
        Rests(Idle).Enter(() => { AllowAutoAim = false; PutHot(); });
        On(Skill2, "skill_02_start").Enter(() => Slide(true)).Until(() => IsShut).Then(Skill1);
        On(Skill1, "skill_02_start").Enter(() => _hot?.GoAttack()).Then(Skill0, 1);
        On(Skill0, "skill_02_start").Then(1);
        On(Skill0, 1).Enter(SendCups).Until(() => CupsAreBack).Then(2);
        // Only when all are home the door opens.
        On(Skill0, 2).Enter(() => { if (IsHotOut) _hot!.GoBack(); }).Until(() => !IsHotOut).Then(() => Go(Turn.Door != 0 ? Skill3 : Idle));
        On(Skill3).Enter(() => Slide(false)).Until(() => IsOpen).Then(Idle);
        Dies(Die).Enter(() => Slide(false)).At(0.3f, Explode);
    }

    protected override Enum NextMove() => Turns[Decisions % Turns.Length].Door != 0 ? Skill2 : Skill0;

    private void SendCups()
    {
        _cups.Clear();
        if (Turn.Right != None) Send(Turn.Right, RightShelf);
        if (Turn.Left != None) Send(Turn.Left, LeftShelf);
    }

    private void Send(int slot, Vector3 shelf)
    {
        if (Summon(slot, NowPos + shelf, 1) is not VittCup cup) return;
        cup.Leave(new(Room.Center.X, Room.Min.Y + 3.5f, 0), Prey, Suffer);
        _cups.Add(cup);
        Sound("vitt_open");
    }

    /// <summary>It stands there from the beginning.</summary>
    private void PutHot()
    {
        if (_hot is not { InGame: true }) Summon(Hot, NowPos + Counter, 1);
    }

    protected override void Welcome(EnemyControllerBase mob) => _hot = mob as VittHotCup ?? _hot;

    /// <summary>One of his cups was hit. It may be home already for a friend: what that costs him counts where the host sees it, and all others hear of it.</summary>
    private void Suffer(int damage)
    {
        if (damage > 0 && InGame && Hp > 0) Hurt(new() { dmg = StageUpdate.gbIsNetGame && !StageUpdate.bIsHost ? 0 : damage, nSubPartID = 1 });
    }

    /// <summary>The dresser itself takes nothing.</summary>
    public override int Hurt(HurtPassParam hit) => hit.nSubPartID == 0 ? Hp : base.Hurt(hit);
}
