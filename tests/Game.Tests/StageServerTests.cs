namespace Varno.Game.Tests;

/// <summary>What the server lets players do in stages, and what it pays for it.</summary>
public sealed class StageServerTests : ServedGame
{
    private const int Second = 121, Third = 131, Last = 161, Coppers = 1;
    private const StageResult Win = StageResult.Win;

    private static int Held(int item) => Player.GetItemValue(item);
    private static int Practice(int weapon) => Net.dicWeapon[weapon].netInfo!.Prof;
    private static STAGE_TABLE Row(int stage) => Data.STAGE_TABLE_DICT[stage];
    private static string Begin(int stage, int ratio = 1) => Ask<string>(done => Net.StageStartReq(stage, "another key", 0, done, ratio));
    private static StageEndRes End(int stage, StageResult result = Win, sbyte stars = 0, params List<sbyte> secrets) =>
        Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = stage, Result = (sbyte)result, Star = stars, StageSecretList = secrets, KillCount = 5 }, done));

    /// <summary>Practice is hers once she and her weapons are the player's; nobody at home gets it for her.</summary>
    [Fact]
    public void A_stage_that_lends_a_hero_pays_nobody_who_stayed_at_home()
    {
        const int Lends = 10192;
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[19].n_TOTAL_RANKEXP);
        foreach (int stage in new[] { Second, Third, 141, 151, Last })
        {
            Begin(stage);
            End(stage);
        }
        STAGE_RULE_TABLE rule = Data.STAGE_RULE_TABLE_DICT[Row(Lends).n_STAGE_RULE];
        int before = Practice(Me.MainWeaponID), fights = Net.dicCharacter[Me.StandbyChara].netInfo!.PveCount;
        Begin(Lends);
        Assert.Equal((Row(Lends).n_FIRST_EXP, before, fights), (End(Lends).DisplayExp, Practice(Me.MainWeaponID), Net.dicCharacter[Me.StandbyChara].netInfo!.PveCount));
        Give(RewardType.Character, rule.n_CHARACTER);
        Give(RewardType.Weapon, rule.n_MAIN_WEAPON);
        Begin(Lends);
        End(Lends);
        Assert.Equal((before, Row(Lends).n_PROF, 1), (Practice(Me.MainWeaponID), Practice(rule.n_MAIN_WEAPON), Net.dicCharacter[rule.n_CHARACTER].netInfo!.PveCount));
    }

    [Fact]
    public void Only_a_stage_that_was_begun_pays_and_only_once()
    {
        Start();
        Login();
        int coppers = Held(Coppers), exp = Me.Exp;
        Assert.Equal((int)Code.STAGE_END_PLAYERDATA_ERROR, End(Last).Code);
        Assert.Equal(Row(Second).s_STAGE, Begin(Second));
        Assert.Equal((int)Code.STAGE_END_PLAYERDATA_ERROR, End(Last).Code);
        // Who loses gets no record, and the next stage stays closed.
        Assert.Null(End(Second, StageResult.Lose, 7).StageInfo);
        AssertRefused(new StageStartReq { StageID = Third });
        Assert.Equal((coppers, exp), (Held(Coppers), Me.Exp));

        Begin(Second);
        Login();                                                       // the game was started again meanwhile
        StageEndRes first = End(Second, Win, -1, 2, 2);
        Assert.Equal((Row(Second).n_FIRST_EXP, Row(Second).n_FIRST_MONEY, Row(Second).n_PROF), (first.DisplayExp, first.DisplayMoney, first.DisplayProf));
        Assert.Equal((coppers + Row(Second).n_FIRST_MONEY, exp + Row(Second).n_FIRST_EXP), (Held(Coppers), Me.Exp));
        Assert.Equal((7, Me.StandbyChara, Me.MainWeaponID), (first.StageInfo!.Star, first.StageInfo.LastCharacterID, first.StageInfo.LastMainWeaponID));
        Assert.Equal([Row(Second).n_PROF, Row(Second).n_PROF], [Practice(Me.MainWeaponID), Practice(Me.SubWeaponID)]);
        Assert.Equal((int)Code.STAGE_END_PLAYERDATA_ERROR, End(Second).Code);

        Begin(Second);
        StageEndRes again = End(Second, Win, 0, 2);
        Assert.Equal((Row(Second).n_GET_EXP, Row(Second).n_GET_MONEY, 7), (again.DisplayExp, again.DisplayMoney, again.StageInfo!.Star));
        Assert.Equal(coppers + Row(Second).n_FIRST_MONEY + Row(Second).n_GET_MONEY, Held(Coppers));
        Login();
        Assert.Equal([2], Net.dicStage[Second].StageSecretList);
        Assert.Equal(2, Net.dicStage[Second].netStageInfo!.ClearCount);
    }

    [Fact]
    public void Festival_energy_counts_as_often_as_it_was_paid_and_going_on_takes_an_item()
    {
        string content = CopyContent("content");
        ChangedDesign.Write(content, stages => stages[Second].n_TYPE = (int)StageType.Event, ("FREE_CONTINUE_RANK", 1));
        StartServers(content);
        Boot();
        UntilTitle();
        Login();
        STAGE_TABLE stage = Row(Second);
        int energy = Me.EventActionPoint;
        Begin(Second, 3);
        Assert.Equal(energy - 3 * stage.n_AP, Me.EventActionPoint);
        Assert.Equal(stage.n_FIRST_MONEY + 2 * stage.n_GET_MONEY, End(Second).DisplayMoney);
        Begin(Second, -3);                                             // nobody plays for nothing
        Assert.Equal(energy - 4 * stage.n_AP, Me.EventActionPoint);

        AssertRefused(new ContinueStageReq { StageID = Second });
        AssertRefused(new StageSweepReq { StageID = Second, SweepCount = 1 });
        Assert.Equal(stage.n_GET_MONEY, End(Second).DisplayMoney);
    }

    [Fact]
    public void Luck_brings_more_of_what_is_only_left_by_chance()
    {
        const int Finds = 1212, Helmet = 14, Rare = 430001, Much = 20_000_000;
        string content = CopyContent("content");
        ChangedDesign.Write<EQUIP_TABLE>(content, gear => gear[Helmet].n_LUK_MIN = gear[Helmet].n_LUK_MAX = Much);
        ChangedDesign.Write<GACHA_TABLE>(content, finds =>
        {
            GACHA_TABLE find = finds.Values.First(f => f.n_GROUP == Finds);
            (find.n_VALUE, find.n_REWARD_ID) = (1, Rare);
        });
        StartServers(content);
        Boot();
        UntilTitle();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[19].n_TOTAL_RANKEXP);
        Give(RewardType.Equipment, Helmet);
        Begin(Second);
        End(Second);
        Begin(Second);
        End(Second);
        Assert.Equal(0, Held(Rare));
        Ask(new EquipEquipmentReq { EquipmentID = Net.dicEquip.Values.Single(piece => piece.netEquipmentInfo!.EquipItemID == Helmet).netEquipmentInfo!.EquipmentID });
        Begin(Second);
        End(Second);
        Assert.NotEqual(0, Held(Rare));
    }

    [Fact]
    public void Sweeping_takes_three_stars_and_the_energy_of_every_run()
    {
        Start();
        Login();
        STAGE_TABLE stage = Row(Second);
        Begin(Second);
        Ask(new ContinueStageReq { StageID = Second });                // free for beginners
        AssertRefused(new ContinueStageReq { StageID = Third });
        End(Second, Win, 3);
        AssertRefused(new StageSweepReq { StageID = Second, SweepCount = 1 });
        Begin(Second);
        End(Second, Win, 4);

        int energy = Me.ActionPoint, coppers = Held(Coppers), level = Player.GetLV();
        foreach (int count in new[] { 0, -1, 100, 101, int.MaxValue }) AssertRefused(new StageSweepReq { StageID = Second, SweepCount = count });
        StageSweepRes swept = Ask(new StageSweepReq { StageID = Second, SweepCount = 2 });
        // A new level is a good rest, and no more than that.
        int left = energy - 2 * stage.n_AP;
        Assert.Equal((Player.GetLV() > level ? Math.Max(left, Player.GetStaminaLimit()) : left, coppers + 2 * stage.n_GET_MONEY), (Me.ActionPoint, Held(Coppers)));
        Assert.Equal((4, 4), (swept.StageInfo!.ClearCount, Net.dicCharacter[Me.StandbyChara].netInfo!.PveCount));
    }
}
