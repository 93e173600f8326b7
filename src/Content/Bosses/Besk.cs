using static Varno.Content.Bosses.Besk.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>
/// A cutlery box who knows everybody's place: opens, lets Snid and Rull out, and tells both what to do next. Nothing hurts the box itself; it has as much left as they
/// have together. Whoever of them is left alone does as he likes.
/// </summary>
public class Besk : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Die = 7 }

    private const int Members = 2;
    private const float Apart = 1.5f, Longest = 20, Later = 1;

    /// <summary>What each does with a card.</summary>
    private static readonly int[][] Missions = [[0, 0], [1, 1], [2, 0]];

    private readonly Deck<MainStatus> _cards = new(Skill0, Skill1, Skill2);
    private readonly ICutlery?[] _places = new ICutlery?[Members];
    /// <summary>Who has come out, also if he has fallen since: whoever comes back to the fight isn't told of him.</summary>
    private readonly bool[] _isOut = new bool[Members];

    /// <summary>Nobody minds a box.</summary>
    public Besk() => BodySlot = NoBody;

    protected override int Pause => 1000;

    protected override void OnSpawned()
    {
        _cards.Shuffle();
        Array.Clear(_places);
        Array.Clear(_isOut);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        EntersFromNothing(Debut, "besk_open");
        // One after the other. Whoever has missed that finds both.
        On(Debut, 3, "debut").Enter(() => AllowAutoAim = false).At(0.1f, () => LetOut(0)).At(0.9f, () => LetOut(1)).Then(StartFight);
        Rests(Idle).Enter(() => { AllowAutoAim = false; for (int i = 0; i < Members; i++) LetOut(i); });
        Sends(Skill0);
        Sends(Skill1);
        Sends(Skill2);
        Dies(Die).At(0.4f, Explode);
    }

    private void Sends(MainStatus card)
    {
        On(card, "skill_03_start").Then(1);
        // One after the other, so that nobody has to get away from both at once.
        On(card, 1, "idle_loop").Enter(() => Order(1, card)).For(Later).Then(2);
        On(card, 2, "idle_loop").Enter(() => Order(0, card)).Each(CallBack).Until(() => Seconds > 1 && _places.All(static one => one is not { IsHere: true, Rests: false }) || Seconds > Longest).Then(Idle);
    }

    protected override Enum NextMove() => _cards.Draw();

    private void LetOut(int place)
    {
        if (_isOut[place]) return;
        _places[place] = Summon(place, NowPos + new Vector3(place == 0 ? -Apart : Apart, 0, 0), place == 0 ? -1 : 1) as ICutlery;
        _isOut[place] = _places[place] is not null;
        _places[place]?.Serve(this);
        Sound("besk_open");
    }

    private void Order(int place, MainStatus card)
    {
        Sound("besk_order");
        _places[place]?.Do(Missions[card - Skill0][place]);
    }

    /// <summary>Rull goes on for as long as Snid does.</summary>
    private void CallBack()
    {
        if (Seconds > 1 && _places[0] is not { IsHere: true, Rests: false }) _places[1]?.Finish();
    }

    /// <summary>Somebody was hurt: whatever they have left, he has left. Whoever is still in the box has everything.</summary>
    public void Count()
    {
        float share = 0;
        for (int i = 0; i < Members; i++) share += !_isOut[i] ? 1 : _places[i] is { IsHere: true } one ? MathF.Max(one.Health, 0) / one.MostHealth : 0;
        if (Enumerable.Range(0, Members).Any(HasFallen)) Array.ForEach(_places, static one => one?.GoOnAlone());
        int due = Hp - (int)MathF.Ceiling(MaxHp * share / Members);
        if (due > 0 && InGame && Hp > 0) base.Hurt(new() { dmg = due, nSubPartID = 1 });
    }

    private bool HasFallen(int place) => _isOut[place] && _places[place] is not { IsHere: true, Health: > 0 };

    /// <summary>Only what hurts them counts.</summary>
    public override int Hurt(HurtPassParam hit) => hit.nSubPartID < 0 ? base.Hurt(hit) : Hp;
}

/// <summary>Whoever has a place in the box.</summary>
public interface ICutlery
{
    bool IsHere { get; }
    bool Rests { get; }
    int Health { get; }
    int MostHealth { get; }
    /// <summary>He waits for orders of the box from now on, and tells it when he is hurt.</summary>
    void Serve(Besk box);
    void Do(int mission);
    /// <summary>For whoever goes on until he is called back.</summary>
    void Finish() { }
    /// <summary>Nobody is left who would wait for him.</summary>
    void GoOnAlone();
}
