using Varno.Battle;
using static Varno.Game.Controls.VcSyncData;

namespace Varno.Content.Tests;

/// <summary>Whoever watches a hero sees him do what he does, a moment later, however long his player holds a key. All that travels is a record a tick.</summary>
[Trait("takes", "25 s")]
public sealed class WatchedHeroTests : PracticeFixture, ILogicUpdate
{
    /// <summary>Ticks on the way, and until they have been acted on.</summary>
    private const int OnTheWay = 3, Later = OnTheWay + 1;
    /// <summary>What he opens in a tick stands in the next record.</summary>
    private const int Few = 1;
    private const int Tap = 3, Long = 16, Warm = 100, Calm = 40;
    private const string Watched = "watched";

    private static readonly int[] Combo = [10, 34, 58], Charged = [10, 60, 72, 86];

    private readonly record struct Seen(int Status, int Step, int Motion, int Skill, int Side, int Open0, int Open1, string Hidden);
    private readonly record struct State(byte[] Slots, Vector3 Aim, Vector3 Place);

    private readonly Queue<InputInfo> _wire = [];
    private VarnoNetCharacter _copy = null!;
    private State? _before;

    [Fact]
    public void Every_skill_looks_the_same_to_whoever_watches()
    {
        Begin();
        List<string> faults = [];
        foreach (int id in HeroIds())
        {
            Practise(id, 1);
            BuildCopy();
            foreach ((int sort, int slot) in EachSort(Pupil))
            {
                Choose(_copy, sort);
                WeaponStruct skill = Pupil.PlayerSkills[slot];
                foreach (int holds in (int[])[Tap, Long])
                    if (Difference(slot, holds, skill.ChargeTime.Length > 1 ? Charged : Combo) is { } fault)
                        faults.Add($"{Data.CHARACTER_TABLE_DICT[id].s_NAME} {skill.BulletData!.n_ID}, held for {holds}: {fault}");
            }
            GoHome();
        }
        Faults.None(faults);
    }

    private string? Difference(int slot, int holds, int[] presses)
    {
        List<Seen> here = [], there = [];
        Try(slot, [new(4, 0)], holds: holds, presses: presses, meanwhile: tick =>
        {
            // He was put where he stands.
            if (tick < Later) _copy.direction = Pupil.direction;
            Tell();
            here.Add(See(Pupil));
            there.Add(See(_copy));
        });
        for (int i = 0; i < Calm; i++) Live();
        int[] wrong = [.. Enumerable.Range(Later, here.Count - 2 * Later).Where(tick => here[tick] != there[tick + Later])];
        return wrong.Length <= Few ? null : $"{wrong.Length} ticks differ; at {wrong[0]} {here[wrong[0]]}, but {there[wrong[0] + Later]}";
    }

    private static Seen See(VarnoCharacter hero) => new((int)hero.CurMainStatus, (int)hero.CurSubStatus, (int)hero.AnimateID, hero.CurrentActiveSkill, (int)hero.direction,
        hero.PlayerSkills[0].Reload_index, hero.PlayerSkills[1].Reload_index, string.Join(' ', Hidden(hero.ModelTransform!)));

    /// <summary>The parts of his model that don't show.</summary>
    private static IEnumerable<string> Hidden(Transform part) =>
        part.SceneObject.IsOn ? Enumerable.Range(0, part.ChildCount).SelectMany(i => Hidden(part.Child(i))) : [part.SceneObject.Name];

    private void BuildCopy()
    {
        _wire.Clear();
        _before = null;
        var builder = new SceneObject("PlayerBuilder").Add<PlayerBuilder>();
        builder.Transform.Position = new(0, Floor + 1, 0);
        (builder.CreateAtStart, builder.IsLocalPlayer, builder.uid) = (false, false, Watched);
        builder.SetPBP = new() { sPlayerID = Watched, sPlayerName = Watched, CharacterID = Pupil.CharacterID, WeaponList = Pupil.SetPBP.WeaponList, SkillLv = Pupil.SetPBP.SkillLv };
        InputStorage.Instance.AddInputData(Watched);
        VarnoNetCharacter? built = null;
        builder.CreatePlayer(heroes =>
        {
            built = (VarnoNetCharacter)heroes[0]!;
            built.TargetMask = Pupil.TargetMask;
        });
        Until(() =>
        {
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYERBUILD_PLAYER_SPAWN);
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.PLAYERBUILD_PLAYER_NETCTRLON, Watched, false);
            return built is not null;
        });
        _copy = built!;
        StageUpdate.RegisterStageObjBase(Bags[0]);
        // Before he acts in a tick, as his own game does.
        GameLogicUpdateManager clock = GameLogicUpdateManager.Instance;
        clock.RemoveUpdate(Pupil);
        clock.AddUpdate(this);
        clock.AddUpdate(Pupil);
        for (int i = 0; i < Warm; i++) Live();
    }

    private void Live()
    {
        Ticks(1);
        Tell();
    }

    /// <summary>A record has the keys of a tick, and how things stood before they were acted on.</summary>
    private void Tell()
    {
        if (_before is var (slots, aim, place))
        {
            InputInfo now = InputStorage.Instance.GetInputInfo(Pupil.UserID), told = new();
            (now.ShootDir, now.UpdatePos, now.tVcSyncData) = (aim, place, new());
            now.tVcSyncData.CombineRuntimeDiff(new(new MemoryStream(slots)));
            now.nRecordNO++;
            told.CombineRuntimeDiff(new(new MemoryStream(Written(writer => now.RecordByRuntimeDiff(writer, int.MaxValue, int.MaxValue)))));
            _wire.Enqueue(told);
            if (_wire.Count > OnTheWay) _copy.RecvNetworkRuntimeData(_wire.Dequeue());
        }
    }

    void ILogicUpdate.LogicUpdate()
    {
        var state = new VcSyncData { sTargetID = (Pupil.IAimTargetLogicUpdate as StageObjBase)?.sNetSerialID ?? "", listPerBuff = Pupil.selfBuffManager.listBuffs };
        for (int i = 0; i < Keys.Length; i++)
        {
            Fill(Pupil.PlayerWeapons[i], (int)SlotTimer.Weapon1Charge + 2 * i, (int)Number.Weapon1Magazine + i);
            Fill(Pupil.PlayerSkills[i], (int)SlotTimer.Skill1Charge + 2 * i, (int)Number.Skill1Magazine + i);
        }
        (state.Numbers[(int)Number.CurrentWeapon], state.Numbers[(int)Number.Measure]) = (Pupil.WeaponCurrent, Pupil.selfBuffManager.nMeasureNow);
        _before = new(Written(writer => state.RecordByRuntimeDiff(writer, int.MaxValue)), Pupil.ShootDirection, Pupil.Controller.LogicPosition.vec3);

        void Fill(WeaponStruct slot, int timer, int magazine) =>
            (state.Timers[timer], state.Timers[timer + 1], state.Numbers[magazine]) = (slot.ChargeTimer, slot.LastUseTimer, (int)slot.MagazineRemain);
    }

    private static byte[] Written(Action<BinaryWriter> write)
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        write(writer);
        writer.Flush();
        return bytes.ToArray();
    }
}
