using Varno.Game.Gallery;
using Varno.Game.Heroes;
using Varno.Game.Missions;

namespace Varno.Game.Tests;

/// <summary>The Shelf of a new player, by the game's own tables.</summary>
public sealed class GalleryTests : ServedGame
{
    private static GalleryHelper Shelf => GalleryHelper.Instance;

    [Fact]
    public void What_the_player_has_comes_into_the_book_and_the_mark_goes()
    {
        Start();
        Login();
        int hero = Me.StandbyChara;
        Shelf.BuildGalleryInfo();
        Dictionary<int, GalleryHelper.GalleryCellInfo> heroes = Shelf.GalleryCellInfos[0];
        Assert.Equal(hero, heroes.Keys.First());
        Assert.Equal((true, true, false, 0), State(heroes[hero]));
        Assert.Equal((true, false, false, 0), State(heroes.Values.Last()));
        Assert.True(Shelf.CharacterHint && Shelf.WeaponHint);

        List<int> ready = [.. heroes[hero].m_lockGallery.Where(entry => Shelf.GalleryCheckUnlock(entry, 0)).Select(entry => entry.n_ID)];
        int entries = heroes[hero].m_allGallery.Count, exp = ready.Sum(id => Data.GALLERY_TABLE_DICT[id].n_EXP);
        Assert.InRange(ready.Count, 1, entries - 1);
        Ask(new GalleryUnlockReq { GalleryIDList = ready });
        Shelf.BuildGalleryInfo();
        Assert.Equal((false, false, false, 100 * ready.Count / entries), State(Shelf.GalleryCellInfos[0][hero]));
        Assert.Equal((false, true, exp), (Shelf.CharacterHint, Shelf.WeaponHint, Shelf.GalleryGetCharactersExp().m_totalExp));

        // A new star is worth another entry.
        Net.dicCharacter[hero].netInfo!.Star = 5;
        Shelf.BuildGalleryInfo();
        Assert.True(Shelf.CharacterHint && Shelf.GalleryCellInfos[0][hero].m_isCanGetExp);

        Login();
        Assert.Equal(exp, Shelf.GalleryGetCharactersExp().m_totalExp);
    }

    [Fact]
    public void What_is_not_earned_pays_nothing_and_what_the_player_does_counts()
    {
        const int Stage = 121, Soup = 2;
        Start();
        Login();
        int hero = Me.StandbyChara, weapon = Me.MainWeaponID;
        GALLERY_TABLE Entry(GalleryType type, int id, GalleryCondition condition) =>
            Data.GALLERY_TABLE_DICT.Values.First(row => row.n_TYPE == (int)type && row.n_MAINID == id && row.n_CONDITION == (int)condition);

        GALLERY_TABLE look = Entry(GalleryType.Character, hero, GalleryCondition.GetSkillId), card = Entry(GalleryType.Card, Soup, GalleryCondition.FirstGet);
        AssertRefused(new GalleryUnlockReq { GalleryIDList = [look.n_ID] });
        AssertRefused(new GalleryCardUnlockReq { UnlockGalleryList = [new() { GalleryMainID = Soup, GalleryIDList = [card.n_ID] }] });
        Assert.Equal(0, Shelf.GalleryGetCharactersExp().m_totalExp);

        foreach (StageResult result in new[] { StageResult.Lose, StageResult.Win })
        {
            Ask<string>(done => Net.StageStartReq(Stage, "", 0, done, 1));
            Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = Stage, Result = (sbyte)result }, done));
        }
        Assert.Equal((1, 30), Shelf.GalleryProgress(Entry(GalleryType.Character, hero, GalleryCondition.CompleteStage), 0));
        Assert.Equal((1, 30), Shelf.GalleryProgress(Entry(GalleryType.Weapon, weapon, GalleryCondition.CompleteStage), 0));

        // The condition that is called after a skill asks for a look.
        Assert.Equal((0, 1), Shelf.GalleryProgress(look, 0));
        Net.dicCharacter[hero].netSkinList.Add(look.n_CONDITION_X);
        Assert.Equal((1, 1), Shelf.GalleryProgress(look, 0));
    }

    [Fact]
    public void Looks_practice_and_hidden_places_are_paid_for()
    {
        const int Stage = 111, Coppers = 1, Cloth = 100001, Practice = 7, Task = 30043;
        Start();
        Login();
        int hero = Me.StandbyChara, weapon = Me.MainWeaponID;
        GALLERY_TABLE Entry(GalleryType type, int id, GalleryCondition condition) =>
            Data.GALLERY_TABLE_DICT.Values.First(row => row.n_TYPE == (int)type && row.n_MAINID == id && row.n_CONDITION == (int)condition);
        GALLERY_TABLE wardrobe = Entry(GalleryType.Character, hero, GalleryCondition.GetSkillId), practised = Entry(GalleryType.Weapon, weapon, GalleryCondition.WeaponUpgradeExpert);
        SKIN_TABLE look = Data.SKIN_TABLE_DICT[wardrobe.n_CONDITION_X];
        foreach ((int item, int amount) in new[] { (VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[24].n_TOTAL_RANKEXP), (look.n_UNLOCK_ID, look.n_UNLOCK_COUNT), (Coppers, 1_000_000), (Cloth, 2000), (Practice, 20_000) })
            Give(RewardType.Item, item, amount);

        Ask(new CharacterUnlockSkinReq { CharacterId = hero, SkinId = look.n_ID });
        Ask(new WeaponAddExpReq { WeaponID = weapon, ItemConsumptionList = [new() { ItemID = Cloth, Amount = 2000 }] });
        Ask(new WeaponExpertTransferReq { WeaponID = weapon, TransferAmount = 20_000 });
        UPGRADE_TABLE[] steps = [.. WeaponGrowth.Steps(Data.UPGRADE_TABLE_DICT.Values, Data.WEAPON_TABLE_DICT[weapon], 0).Take((practised.n_CONDITION_X + WeaponGrowth.Practices - 1) / WeaponGrowth.Practices)];
        for (sbyte kind = 1; kind <= WeaponGrowth.Practices; kind++) Ask(new WeaponExpertUpReq { WeaponID = weapon, ExpertType = kind, UpgradeIDList = [.. steps.Select(step => step.n_ID)] });
        foreach (GALLERY_TABLE entry in new[] { wardrobe, practised }) Assert.Equal(entry.n_ID, Ask(new GalleryUnlockReq { GalleryIDList = [entry.n_ID] }).GalleryList.Single().GalleryID);

        Ask<string>(done => Net.StageStartReq(Stage, "", 0, done, 1));
        Ask<StageEndRes>(done => Net.StageEndReq(new() { StageID = Stage, Result = (sbyte)StageResult.Win, StageSecretList = [1, 2, 3] }, done));
        Assert.NotEmpty(Ask(new ReceiveMissionRewardReq { MissionIDList = [Task] }).RewardEntities!.RewardList);
    }

    [Fact]
    public void A_full_page_makes_the_crew_stronger_and_ends_a_task()
    {
        const int Soup = 2, Paint = 100022, Frame = 100031, Level = 20, Task = 30053;
        Start();
        Login();
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Level - 1].n_TOTAL_RANKEXP);
        Give(RewardType.Card, Soup);
        Give(RewardType.Item, Paint, 99);
        Give(RewardType.Item, Frame, 3);
        Shelf.BuildGalleryInfo();
        GALLERY_TABLE[] page = [.. Shelf.GalleryCellInfos[2][Soup].m_allGallery];
        PlayerStatus before = StatusHelper.Instance.GetIllustrationStatus(0, 0, 0);
        GalleryCardUnlockReq all = new() { UnlockGalleryList = [new() { GalleryMainID = Soup, GalleryIDList = [.. page.Select(entry => entry.n_ID)] }] };
        AssertRefused(all);
        Assert.Equal((0, false), (Shelf.GalleryGetCardsExp().m_totalExp, MissionHelper.Instance.CheckMissionCompleted(Task)));
        AssertRefused(new ReceiveMissionRewardReq { MissionIDList = [Task] });

        Ask(new CardEnhanceByItemReq { CardSeqID = Net.dicCard.Keys.Single(), ItemConsumptionList = [new() { ItemID = Paint, Amount = 99 }, new() { ItemID = Frame, Amount = 3 }] });
        Ask(all);
        AssertRefused(all);
        Shelf.BuildGalleryInfo();
        Assert.Equal((false, false, false, 100), State(Shelf.GalleryCellInfos[2][Soup]));
        Assert.Equal(page.Sum(entry => entry.n_EXP), Shelf.GalleryGetCardsExp().m_totalExp);
        Assert.True(StatusHelper.Instance.GetIllustrationStatus(0, 0, 0).nATK > before.nATK);
        Assert.Equal(Data.MISSION_TABLE_DICT[Task].n_ITEMCOUNT_1, Ask(new ReceiveMissionRewardReq { MissionIDList = [Task] }).RewardEntities!.RewardList.Single().Amount);
    }

    private static (bool, bool, bool, int) State(GalleryHelper.GalleryCellInfo cell) =>
        (cell.m_isMask, cell.m_isCanUnlock, cell.m_isCanGetExp, cell.m_progress);
}
