using static Varno.Content.Bosses.Dozz.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>An egg box who looks after five egg cups, and counts them. Two are out at a time; she has as much left as all five have together, and nothing else hurts her.</summary>
public sealed class Dozz : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Die }

    private const int Cups = 5, MostOut = 2, Between = 2000, Soon = 300;
    private const float Edge = 2, Apart = 1.5f;

    private readonly EggCup?[] _out = new EggCup?[Cups];
    /// <summary>What each has left; those who were never out have everything.</summary>
    private readonly int[] _health = new int[Cups], _whole = new int[Cups];
    private readonly List<int> _deck = [];

    public Dozz() => BodySlot = NoBody;

    /// <summary>While nobody is out there is nothing to do.</summary>
    protected override int Pause => Enumerable.Range(0, Cups).Any(IsOut) ? Between : Soon;
    /// <summary>Whoever has done his work comes home, as long as there are others to send.</summary>
    public bool SendsHome => Enumerable.Range(0, Cups).Count(IsLeft) > MostOut;

    private bool IsLeft(int kind) => _whole[kind] == 0 || _health[kind] > 0;
    private bool IsOut(int kind) => _out[kind] is { InGame: true, Hp: > 0 } cup && cup.Kind == kind;

    protected override void OnSpawned()
    {
        Array.Clear(_out);
        Array.Clear(_health);
        Array.Clear(_whole);
        _deck.Clear();
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersFromNothing(Debut, "dozz_count");
        On(Debut, 3, "debut").Enter(ShowAll).Then(Idle);
        // Shots at a cup that stands there go through her.
        Rests(Idle).Enter(() => TakePart(false));
        for (int kind = 0; kind < Cups; kind++)
        {
            int one = kind;
            On(Skill0 + kind, "skill_03_start").Enter(() => Sound("dozz_count")).Then(() => { Send(one); Go(Idle); });
        }
        Dies(Die).At(0.4f, Explode);
    }

    protected override Enum NextMove()
    {
        if (Enumerable.Range(0, Cups).Count(IsOut) >= MostOut) return Idle;
        if (_deck.Count == 0) _deck.AddRange(Enumerable.Range(0, Cups));
        _deck.RemoveAll(kind => !IsLeft(kind) || IsOut(kind));
        if (_deck.Count == 0) return Idle;
        int next = _deck[VarnoBattleUtility.Random(0, _deck.Count)];
        _deck.Remove(next);
        return Skill0 + next;
    }

    /// <summary>All five in a row; then the Hammer Cup begins, and the others wait until they are called.</summary>
    private void ShowAll()
    {
        for (int kind = 0; kind < Cups; kind++) LetOut(kind, new(Inside(NowPos.X + (kind - 2) * Apart, Edge), Room.Min.Y, 0), Side)?.ShowUp(stays: kind == 0);
    }

    /// <summary>On the side where nobody stands.</summary>
    private void Send(int kind)
    {
        bool right = TargetPos.vec3.X < (Room.Min.X + Room.Max.X) / 2;
        LetOut(kind, new(right ? Room.Max.X - Edge : Room.Min.X + Edge, Room.Min.Y, 0), right ? -1 : 1);
    }

    private EggCup? LetOut(int kind, Vector3 at, int side)
    {
        if (Summon(kind, at, side) is not EggCup cup) return null;
        if (_whole[kind] == 0) _health[kind] = _whole[kind] = cup.MaxHp;
        _out[kind] = cup;
        cup.SetParam(this, kind, _health[kind]);
        return cup;
    }

    public void Count(int kind, int left)
    {
        _health[kind] = left;
        float share = 0;
        for (int i = 0; i < Cups; i++) share += _whole[i] == 0 ? 1 : (float)_health[i] / _whole[i];
        int due = Hp - (int)MathF.Ceiling(MaxHp * share / Cups);
        if (due > 0 && InGame && Hp > 0) base.Hurt(new() { dmg = due, nSubPartID = 1 });
    }

    /// <summary>Only what hurts them counts.</summary>
    public override int Hurt(HurtPassParam hit) => hit.nSubPartID < 0 ? base.Hurt(hit) : Hp;
}
