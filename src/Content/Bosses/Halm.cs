using static Varno.Content.Bosses.Halm.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Has decided. He turns, points to one of six places, and gusts go there, to the ground and to the ledge above it, whoever stands anywhere else. Each place comes once before any comes again.</summary>
public class Halm : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Skill2, Skill3, Skill4, Skill5, Die }

    private const int Touch = 0, Gust = 1, Gusts = 3;
    private const float LineTime = 0.9f, High = 7, Least = 1, Waist = 0.8f, WingLength = 1.6f;
    private static readonly Vector3 Shoulder = new(0.45f, 2.75f, 0);
    /// <summary>Where the gusts go, as parts of the way from his pole to the wall: near, halfway and far at either side.</summary>
    private static readonly float[] Places = [0.17f, -0.17f, 0.5f, -0.5f, 1, -1];

    [Part("L Arm")] private readonly Transform _left = null!;
    [Part("R Arm")] private readonly Transform _right = null!;

    private readonly Deck<MainStatus> _moves = new(Skill0, Skill1, Skill2, Skill3, Skill4, Skill5);

    public Halm() => BodySlot = Touch;

    protected override void OnSpawned()
    {
        _moves.Shuffle();
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        Rests(Idle);
        for (int i = 0; i < Places.Length; i++)
        {
            float place = Places[i];
            Move(Skill0 + i, "skill_01", warns: () => Point(place)).Times(Gusts, 2, () => Blow(place), 0.2f).Until(() => Played > 2 * Gusts);
        }
        Dies(Die).At(0.9f, LieDown);
    }

    protected override Enum NextMove() => _moves.Draw();

    /// <summary>From the joint of his wing.</summary>
    private Vector3 Way(float place) => Ground(place) - At(Shoulder);
    private Vector3 Tip(float place) => At(Shoulder) + WingLength * Vector3.Normalize(Way(place));

    /// <summary>He points with the wing that one sees beside him.</summary>
    public override void LateUpdateFunc()
    {
        base.LateUpdateFunc();
        if (!InGame) return;
        for (int i = 0; i < Places.Length; i++) Points(Skill0 + i, Side > 0 ? _left : _right, Way(Places[i]));
    }

    private void Point(float place)
    {
        UpdateDirection(MathF.Sign(place));
        foreach (Vector3 spot in Spots(place)) Warn(Tip(place), spot, LineTime);
        Sound("halm_turn");
    }

    private void Blow(float place)
    {
        Sound("halm_gust");
        Vector3 tip = Tip(place);
        foreach (Vector3 spot in Spots(place)) Fire(Gust, tip, spot - tip);
    }

    private Vector3 Ground(float place) => new(NowPos.X + MathF.Abs(place) * ((place > 0 ? Room.Max.X : Room.Min.X) - NowPos.X), Room.Min.Y, 0);

    private IEnumerable<Vector3> Spots(float place)
    {
        Vector3 ground = Ground(place);
        yield return ground;
        // Along a ledge, so that its end is no better than its middle.
        if (GroundBelow(ground with { Y = Room.Min.Y + High }, ledges: true) is var ledge && ledge.Y > ground.Y + Least) yield return ledge + Waist * Vector3.UnitY;
    }
}
