using static Varno.Content.Bosses.BS048_Controller.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Reads what others get. He hops and lets three letters fall, deals out cards, and sends parcels; whoever looks down on him is visited.</summary>
public sealed class BS048_Controller : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Die }

    private const int Touch = 0, Letter = 1, Card = 2, Parcel = 3, Slam = 4, Cards = 3, Hop = 14, Leap = 19, Aside = 32;
    private const float JumpDis = 4, Above = 2.5f, LineTime = 0.9f;
    private static readonly Vector3 Slot = new(0.9f, 1.7f, 0);

    private readonly Deck<MainStatus> _moves = new(Skill0, Skill1, Skill2, Skill3, Skill4);

    public BS048_Controller() => BodySlot = Touch;

    protected override int Pause => 700;
    private Vector3 Mouth => NowPos + Slot with { X = Side * Slot.X };

    protected override void OnSpawned()
    {
        _moves.Shuffle();
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut, Idle);
        Rests(Idle);
        Hangs(Skill0, "skill_03_loop", () => { LeapTo(NowPos.X + Side * JumpDis, Hop); Sound("osk_leap"); }).At(0.3f, DropLetters);
        Move(Skill1, "skill_01").Times(Cards, 1, () => Deal(Ahead), 0.2f).Until(() => Played > Cards);
        Move(Skill2, "skill_01").Times(Cards, 1, () => Deal(Toward(Mouth)), 0.2f).Until(() => Played > Cards);
        Move(Skill3, "skill_03").At(0.2f, () => { Summon(Parcel, Mouth); Sound("tobb_parcel"); });
        Lands(Skill4, Move(Skill4, "jump", "landing", () => Warn(Prey + 6 * Vector3.UnitY, Prey, LineTime)).Enter(() => { Body(Slam); LeapTo(Prey.X, Leap); Sound("osk_leap"); }));
        On(Skill4, 2, "landing").Enter(() => { StopX(); Body(Touch); }).Then(Idle);
        Dies(Die).At(0.4f, Explode);
    }

    protected override Enum NextMove() => Prey.Y - NowPos.Y > Above ? Skill4 : _moves.Draw();

    private void DropLetters()
    {
        Sound("tobb_letters");
        for (int i = -1; i < 2; i++)
        {
            float angle = float.DegreesToRadians(i * Aside);
            Fire(Letter, NowPos, new(MathF.Sin(angle), -MathF.Cos(angle), 0));
        }
    }

    private void Deal(Vector3 way)
    {
        Sound("tobb_card");
        Fire(Card, Mouth, way);
    }
}
