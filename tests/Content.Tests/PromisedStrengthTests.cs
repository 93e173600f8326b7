using Varno.Battle;
using Varno.Desktop;

namespace Varno.Content.Tests;

/// <summary>What the pages of a weapon and its chip promise is what foes lose.</summary>
public sealed class PromisedStrengthTests : ServedGame
{
    private const int FirstSpark = 1, Cloths = 100001, Coppers = 1, SkillPoints = 6, Clay = 200003, Glaze = 200002, Solder = 100011, Patcher = 9;
    private const int FirstStage = 111, Level = 18, AttackBySkillLevel = 3;
    private static readonly string Assets = Environment.GetEnvironmentVariable("VARNO_ASSETS") ?? "";

    [Fact]
    public void What_a_weapon_gains_is_what_a_foe_loses_more()
    {
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Level - 1].n_TOTAL_RANKEXP - Me.Exp);
        foreach (int item in new[] { Cloths, Coppers, SkillPoints, Clay, Glaze, Solder }) Give(RewardType.Item, item, 50000);
        int plain = PlainHit(), attack = Attack();

        Ask(new WeaponAddExpReq { WeaponID = FirstSpark, ItemConsumptionList = [new() { ItemID = Cloths, Amount = 1000 }] });
        int raised = PlainHit(), promised = Attack() - attack;
        Assert.True(promised > 50, $"{promised}");
        AssertLost(promised, raised - plain);

        Ask(new WeaponUnlockSkillSlotReq { WeaponID = FirstSpark, SkillSlot = 1 });
        Ask(new WeaponSkillUpReq { WeaponID = FirstSpark, SkillSlot = 1, TargetSkillLevel = Level });
        int skilled = PlainHit();
        AssertLost(AttackBySkillLevel * Level, skilled - raised);

        // The chip's page tells what it gives while one of the two weapons carries it. Its habit mends, and strikes nobody.
        Give(RewardType.Chip, Patcher);
        Ask(new UpgradeLevelChipReq { ChipID = Patcher, ItemConsumptionList = [new() { ItemID = Solder, Amount = 100 }] });
        int given = StatusHelper.Instance.GetChipStatusX(Net.dicChip[Patcher], refbIsMainSubChip: true).nATK;
        Ask(new WeaponChipSetReq { WeaponID = FirstSpark, ChipID = Patcher, SetState = 1 });
        Assert.True(given > 20, $"{given}");
        AssertLost(given, PlainHit() - skilled);
    }

    private static int Attack() => StatusHelper.Instance.GetWeaponStatusX(Net.dicWeapon[FirstSpark]).nATK;

    /// <summary>In the first hero's hands such a weapon does a tenth more.</summary>
    private static void AssertLost(int attack, int lost) => Assert.InRange(lost, 1.1f * attack - 1, 1.1f * attack + 1);

    /// <summary>The smallest number that rises over a foe in a stage: a plain shot without a critical hit.</summary>
    private int PlainHit()
    {
        int least = int.MaxValue;
        Until(() => Travel.To(Data.STAGE_TABLE_DICT[FirstStage], Servers));
        Until(() => StageUpdate.GetMainPlayerVC() is not null, 60);
        GenericEventManager.Instance.AttachEvent<Vector2, int, int, VisualDamage.DamageType>(EventManager.ID.SHOW_DAMAGE, Hear);
        var tourist = new Tourist(Assets);
        while (!tourist.Go(30)) Frames();
        GenericEventManager.Instance.DetachEvent<Vector2, int, int, VisualDamage.DamageType>(EventManager.ID.SHOW_DAMAGE, Hear);
        Until(() => Travel.To(VarnoSceneManager.SCENE_NAME_HOMETOP));
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false } && !UIManager.Instance.IsLoading, 60);
        return least;

        void Hear(Vector2 at, int value, int whom, VisualDamage.DamageType kind)
        {
            if (kind == VisualDamage.DamageType.Normal && whom == Layers.Mask("Enemy")) least = Math.Min(least, value);
        }
    }
}
