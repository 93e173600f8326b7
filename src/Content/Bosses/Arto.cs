using static Varno.Content.Bosses.Arto.MainStatus;

namespace Varno.Content.Bosses;

/// <summary>Lets people in leaf by leaf: three leaves take all blows, then his heart is open until he has called them back. His thistle flies do the rest.</summary>
public sealed class Arto : BossController
{
    /// <summary>The numbers travel between players.</summary>
    public enum MainStatus { Idle, Debut, Skill0, Skill1, Die }

    private const int Touch = 0, Leaf = 1, Fly = 2, Share = 30, Leaves = 3, Recovers = 10_000;
    private const float Away = 12, Growing = 1.5f;
    private static readonly Vector3 Heart = new(0, 1.6f, 0), Seat = new(0.1f, 0.3f, 0);
    /// <summary>How far each fly turns before it begins, and how far from somebody it then goes.</summary>
    private static readonly (int Angle, int Rank)[] Flies = [(160, 8), (120, 7), (140, 6), (100, 5)];

    private readonly Transform[] _leaves = new Transform[Leaves];
    private readonly VarnoTimer _open = VarnoTimerManager.GetTimer(TimerMode.FRAME);
    private int _shell, _flies;

    public Arto() => BodySlot = Touch;

    /// <summary>He has time. Only the first flies and lost leaves need him.</summary>
    protected override int Pause => _flies == 0 || Shell == 0 && _open.GetMillisecond() > Recovers ? 0 : int.MaxValue;

    private int Whole => MaxHp * Share / 100;

    private int Shell
    {
        get => _shell;
        set
        {
            _shell = value;
            for (int i = 0; i < Leaves; i++) _leaves[i].SceneObject.IsOn = value > Whole * (Leaves - 1 - i) / Leaves;
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        for (int i = 0; i < Leaves; i++) _leaves[i] = ModelTransform!.FindDeep($"Leaf{i}")!;
    }

    protected override void OnSpawned()
    {
        (Shell, _flies) = (Whole, 0);
        base.OnSpawned();
    }

    protected override void Statuses()
    {
        Enters(Debut);
        // He rests for so long that people walk round him.
        Rests(Idle).Each(() => { if (Seek()) UpdateDirection(); });
        Move(Skill0, "skill_04", warns: () => Sound("arto_call")).Enter(CallLeaves).For(Growing).Then(() => { Shell = Whole; Effect("fxuse_bram_lid", NowPos + Heart); Sound("arto_close"); Go(Skill0, 2); });
        Move(Skill1, "skill_03").Enter(() => { Send(); Send(); });
        Dies(Die).At(0.4f, Explode);
    }

    protected override Enum NextMove() => _flies == 0 ? Skill1 : Skill0;

    /// <summary>They come from afar, and whoever stands in between gets them first.</summary>
    private void CallLeaves()
    {
        Sound("arto_grow");
        for (int i = 0; i < Leaves; i++)
        {
            Vector3 way = Vector3.Normalize(new(-Side, -(float)i / Leaves, 0)) * Away, from = NowPos + Heart - way;
            Warn(from, NowPos + Heart, 1);
            if (Fire(Leaf, from, way) is BasicBullet leaf) leaf.FreeDISTANCE = Away;
        }
    }

    private void Send()
    {
        if (_flies == Flies.Length) return;
        (int angle, int rank) = Flies[_flies++];
        Sound("arto_fly");
        (Summon(Fly, NowPos + Heart + Seat) as ThistleFly)?.Begins(angle, rank);
    }

    /// <summary>As long as there are leaves, no blow reaches his heart, not even the one that takes the last.</summary>
    public override int Hurt(HurtPassParam hit)
    {
        if (Hp > 0 && Shell > 0 && AllowAutoAim)
        {
            (Shell, hit.IsBorne) = (Math.Max(0, Shell - hit.Weight), true);
            Sound("arto_leaf");
            if (Shell == 0) _open.TimerStart();
            return Hp;
        }
        int left = base.Hurt(hit);
        while (left > 0 && (_flies == 2 && left <= MaxHp * 7 / 10 || _flies == 3 && left <= MaxHp * 4 / 10)) Send();
        return left;
    }
}
