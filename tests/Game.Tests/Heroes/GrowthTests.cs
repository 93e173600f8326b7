/*
 * Sends upgrade requests as a signed-in player and compares the player's items before and after.
 * Begin signs in and lifts the player to level 25; Pays sends a request that must succeed and
 * holds the difference against a price list, while Refuses sends requests that must fail and
 * expects the items unchanged. Prices come from the data tables, and a negative amount in a price
 * list is something received. The steps of a test lean on each other: items given, stars lit and
 * levels gained earlier decide why a later request passes or fails, so moving a line can change
 * what a refusal proves.
 */
namespace Varno.Game.Tests;

/// <summary>Heroes, weapons and Moonstrikes are raised in every way that there is. Each way takes its price and nothing else, and what is refused takes nothing.</summary>
public sealed class GrowthTests : ServedGame
{
    private const int Vermil = 1, Basalt = 3, Level = 25;
    /// <summary>
    /// Dust to Leaf are four ids in a row, 200001 to 200004, and the loops that hand out materials
    /// count through them.
    /// </summary>
    private const int Coppers = 1, Points = 6, Pinch = 16, SecretPinch = 300006, Shard = 410003, Dust = 200001, Leaf = 200004, MoonWater = 210002;

    /// <summary>
    /// Looked up at each use, so it shows the state after the latest answer. Basalt must have
    /// joined before it is read.
    /// </summary>
    private static CharacterInfo Hero => Net.dicCharacter[Basalt];

    /// <summary>
    /// A snapshot of plain numbers, which later answers can't change. Entries without item info are
    /// left out, and two entries with the same item id would throw.
    /// </summary>
    private static Dictionary<int, int> Purse() => Net.dicItem.Values.Select(item => item.netItemInfo).OfType<NetItemInfo>().ToDictionary(item => item.ItemID, item => item.Stack);

    /// <summary>
    /// Joins the materials of a recipe with its coppers. A recipe without money gets no copper
    /// entry, because AssertPaid drops differences of zero and would never match an entry of 0.
    /// </summary>
    private static List<(int Item, int Amount)> Price(int recipe)
    {
        MATERIAL_TABLE row = Data.MATERIAL_TABLE_DICT[recipe];
        return [.. Recipes.Materials(row), .. row.n_MONEY > 0 ? [(Coppers, row.n_MONEY)] : Array.Empty<(int, int)>()];
    }

    /// <summary>
    /// The price is what the purse must lose, and an empty list means that the request is free. The
    /// answer is handed back for tests that need the skill that was drawn.
    /// </summary>
    private static T Pays<T>(VarnoGameRequest<T> request, IEnumerable<(int Item, int Amount)> price) where T : VarnoGameResponse
    {
        Dictionary<int, int> before = Purse();
        T answer = Ask(request);
        AssertPaid(price, before);
        return answer;
    }

    /// <summary>
    /// Subtracts the purse of now from the one before, over the items of both, with a missing item
    /// as 0. Going from 400 shards to 390 gives (Shard, 10), and a new portrait gives -1. Both
    /// sides are sorted, so order doesn't matter, but an item may stand in the price only once.
    /// </summary>
    private static void AssertPaid(IEnumerable<(int Item, int Amount)> price, Dictionary<int, int> before)
    {
        Dictionary<int, int> after = Purse();
        Assert.Equal(price.Order(), after.Keys.Union(before.Keys).Select(item => (item, before.GetValueOrDefault(item) - after.GetValueOrDefault(item))).Where(paid => paid.Item2 != 0).Order());
    }

    /// <summary>
    /// The purse is compared once, after the last request, so a failure here doesn't tell which of
    /// several requests took something.
    /// </summary>
    private static void Refuses<T>(params VarnoGameRequest<T>[] requests) where T : VarnoGameResponse
    {
        Dictionary<int, int> before = Purse();
        foreach (VarnoGameRequest<T> request in requests) AssertRefused(request);
        Assert.Equal(before, Purse());
    }

    private void Begin()
    {
        Start();
        Login();
        // The row of level 24 holds the total experience at which level 25 begins; the check below
        // confirms it.
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[Level - 1].n_TOTAL_RANKEXP);
        Assert.Equal(Level, PlayerHelper.Instance.GetLV());
    }

    /// <summary>
    /// Each round reads the star that the last answer left, so Light(3) on a hero without stars
    /// pays the rows for 0, 1 and 2. The materials must be in the purse beforehand.
    /// </summary>
    private void Light(int stars)
    {
        for (int i = 0; i < stars; i++)
        {
            STAR_TABLE next = Tables.GetStarTable(StarTableType.Character, Basalt, Hero.netInfo!.Star)!;
            Pays(new CharacterUpgradeStarReq { CharacterId = Basalt, UpgradeId = next.n_ID }, Price(next.n_MATERIAL));
        }
    }

    [Fact]
    public void A_hero_joins_learns_shines_and_dresses()
    {
        Begin();
        CHARACTER_TABLE row = Data.CHARACTER_TABLE_DICT[Basalt];
        CharacterUnlockReq join = new() { CharacterId = Basalt };
        // No shards have been given yet.
        Refuses(join);
        Give(RewardType.Item, Shard, 400);
        Pays(join, [(Shard, row.n_UNLOCK_COUNT), (900000 + Basalt, -1)]);     // he brings his portrait
        Refuses(join);

        // Levels: one, then several at once; not past the cap of the player's level, and not on credit.
        CharacterUpgradeSkillReq Skill(int level) => new() { CharacterId = Basalt, SkillSlot = 1, TargetSkillLevel = (sbyte)level };
        // The cap comes from the row of the player's level, 25, and the skill's own row.
        int cap = HeroSkills.Cap(Data.EXP_TABLE_DICT[Level], 1, Data.SKILL_TABLE_DICT[row.n_SKILL1]);
        // The level itself is allowed; what is missing are the coppers and points, which come
        // next.
        Refuses(Skill(cap));
        Give(RewardType.Item, Coppers, 1_000_000);
        Give(RewardType.Item, Points, 20_000);
        // From 1 to 2 is a single step, from 2 to 5 are three in one request.
        foreach (int level in new[] { 2, 5 })
        {
            // The price has to be worked out before the request, since it starts from the level
            // that the hero has now.
            Assert.True(SkillLevels.Price(Data.EXP_TABLE_DICT, Hero.netSkillDic[CharacterSkillSlot.ActiveSkill1].Level, level, out int points, out int coppers));
            Pays(Skill(level), [(Coppers, coppers), (Points, points)]);
            Assert.Equal(level, Hero.netSkillDic[CharacterSkillSlot.ActiveSkill1].Level);
        }
        // Level 5 is already reached, and cap + 1 is too high whatever the purse holds.
        Refuses(Skill(5), Skill(cap + 1));

        // A passive skill wants materials and stars, a change of a skill stars alone.
        CharacterUnlockSkillSlotReq Passive(int slot) => new() { CharacterId = Basalt, SkillSlot = (sbyte)slot };
        CharacterSetEnhanceSkillReq Change(int change) => new() { CharacterId = Basalt, SkillSlot = 1, EnhanceSlot = (sbyte)change };
        Refuses(Passive(HeroSkills.FirstPassive));
        for (int item = Dust; item <= Leaf; item++) Give(RewardType.Item, item, 500);
        Pays(Passive(HeroSkills.FirstPassive), Price(row.n_PASSIVE_MATERIAL1));
        // The first is known by now, and the one after it is asked for before any star is lit.
        Refuses(Passive(HeroSkills.FirstPassive), Passive(HeroSkills.FirstPassive + 1));
        Refuses(Change(1));
        Light(1);
        Pays(Change(1), []);
        Assert.Equal(1, Hero.netSkillDic[CharacterSkillSlot.ActiveSkill1].Extra);
        // One star is lit, which is enough for change 1 but not for change 3.
        Refuses(Change(3));
        // This is the row that leads from no star to the first, and the hero has left it behind.
        Refuses(new CharacterUpgradeStarReq { CharacterId = Basalt, UpgradeId = Tables.GetStarTable(StarTableType.Character, Basalt, 0)!.n_ID });

        // Takes a look that is bought with Leaf, because the loop above has put 500 of them in the
        // purse.
        SKIN_TABLE look = Data.SKIN_TABLE_DICT.Values.First(skin => skin.n_MAINID == Basalt && skin.n_UNLOCK_ID == Leaf);
        CharacterSkinSetReq wear = new() { CharacterId = Basalt, SkinId = look.n_ID };
        // A look can't be worn before it is unlocked; wearing it afterwards is free.
        Refuses(wear);
        Pays(new CharacterUnlockSkinReq { CharacterId = Basalt, SkinId = look.n_ID }, [(Leaf, look.n_UNLOCK_COUNT)]);
        Pays(wear, []);
        Assert.Equal(look.n_ID, Hero.netInfo!.Skin);
    }

    /// <summary>The server raises the hero, and the line breaks before it can say so.</summary>
    [Fact]
    public void On_a_broken_line_a_hero_is_raised_once_and_paid_for_once()
    {
        Begin();
        Give(RewardType.Item, Coppers, 1_000_000);
        Give(RewardType.Item, Points, 20_000);
        GameServerService service = GameServerService.Instance;
        // Built with the real address, which must be read before the next line points the game at
        // the cut line instead.
        using var line = new CutLine(service.ServerUrl);
        service.ServerUrl = line.Address;
        int Level() => Net.dicCharacter[Vermil].netSkillDic[CharacterSkillSlot.ActiveSkill1].Level;
        // The target level is fixed when the request is built, so asking again for the same
        // request still means the same level.
        CharacterUpgradeSkillReq Next() => new() { CharacterId = Vermil, SkillSlot = 1, TargetSkillLevel = (sbyte)(Level() + 1) };
        (int, int)[] Price() => SkillLevels.Price(Data.EXP_TABLE_DICT, Level(), Level() + 1, out int points, out int coppers) ? [(Coppers, coppers), (Points, points)] : [];

        // Few lost answers: the game asks again by itself.
        line.Lose(HttpSetting.RetryLimit);
        Pays(Next(), Price());
        Assert.Equal(2, Level());

        // More of them: the player is told, and wants to try again.
        line.Lose(HttpSetting.RetryLimit + 1);
        // Purse and price are taken before sending, because both belong to the level that the hero
        // has before the raise.
        Dictionary<int, int> before = Purse();
        (int, int)[] price = Price();
        int told = 0;
        Net.Send(Next(), _ => told++);
        UntilTold();
        // The client still shows level 2 and the callback hasn't run, as no answer has come
        // through.
        Assert.Equal((2, 0), (Level(), told));
        UI.Find(CommonUI.Id)!.OnClickYes();
        Until(() => told == 1);
        // The request reached the server several times, yet the purse may have lost the price of
        // one level only.
        AssertPaid(price, before);
        Assert.Equal(3, Level());

        // Or gives up. At the next login the level is there.
        line.Lose(HttpSetting.RetryLimit + 1);
        (before, price) = (Purse(), Price());
        // Null until the request completes, so the wait below can't mistake a request still under
        // way for one that failed.
        bool? success = null;
        Net.Send(Next(), _ => told++, completed: ok => success = ok);
        UntilTold();
        UI.Find(CommonUI.Id)!.OnClickCloseBtn();
        Until(() => success == false);
        UntilTitle();
        // The new login fetches the hero and the purse afresh, and so shows the raise whose answer
        // was lost.
        Login();
        AssertPaid(price, before);
        // The level is 4, but told stays at 1: the callback for an answer doesn't run for a
        // request given up.
        Assert.Equal((4, 1), (Level(), told));

        // The dialog has to be open and unlocked before a test presses one of its buttons.
        static void UntilTold() => Until(() => UI.Find(CommonUI.Id) is { IsLock: false }, 60);
    }

    [Fact]
    public void A_recipe_is_read_drawn_and_lent()
    {
        Begin();
        Give(RewardType.Character, Basalt);
        // Sorted by slot, so that lines[0] is the first and lines[3] the one that the requests
        // below call slot 4.
        DNA_TABLE[] lines = [.. Data.DNA_TABLE_DICT.Values.Where(line => line.n_CHARACTER == Basalt).OrderBy(line => line.n_SLOT)];
        static CharacterDNAAnalyzeReq Read(DNA_TABLE line) => new() { DNAId = line.n_ID };
        // Basalt is there, but nothing to pay with.
        Refuses(Read(lines[0]));
        foreach ((int item, int amount) in new[] { (Coppers, 1_000_000), (Shard, 400), (Dust, 500), (Dust + 1, 500), (Dust + 2, 500), (Leaf, 500), (Pinch, 1000) }) Give(RewardType.Item, item, amount);
        Pays(Read(lines[0]), Price(lines[0].n_COST_ID));
        Refuses(Read(lines[0]), Read(lines[3]));                           // it is known already; no star yet
        Light(3);
        // The first reading of a slot sets its skill at once; only later ones leave a drawn skill
        // to be confirmed.
        int first = Pays(Read(lines[3]), Price(lines[3].n_COST_ID)).CharacterDNAInfo!.SkillID;

        // Another draw leaves the choice, once.
        int drawn = Pays(Read(lines[3]), Price(lines[3].n_COST_ID)).CharacterDNAInfo!.PulledSkillID;
        ConfirmDNAAnalyzeReq take = new() { CharacterId = Basalt, SlotId = 4, ConfirmUseNewSkill = 1 };
        // The old skill stays in use while the drawn one waits beside it. The second number is 0
        // when the waiting skill is the one from the answer.
        Assert.Equal((first, 0), (Hero.netDNAInfoDic[4].SkillID, Hero.netDNAInfoDic[4].PulledSkillID == drawn ? 0 : 1));
        Pays(take, []);
        Assert.Equal(drawn, Hero.netDNAInfoDic[4].SkillID);
        // Confirming has used up the choice.
        Refuses(take);

        // Lent with a secret pinch; the pinch goes once, and giving back is free.
        CharacterDNALinkReq borrow = new() { CharacterId = Vermil, BeLinkCharacterId = Basalt, UseSPItemSlotId = [4] };
        // Ordinary pinches are there, 1000 of them, but no secret one for slot 4.
        Refuses(borrow);
        Give(RewardType.Item, SecretPinch, 2);
        // Borrowing again from the same hero costs the full price again, which uses up both secret
        // pinches.
        for (int i = 0; i < 2; i++) Pays(borrow, [(Pinch, VarnoConst.DNA_IMPORT_COST), (SecretPinch, 1)]);
        Assert.Equal(Basalt, Net.dicCharacter[Vermil].netDNALinkInfo!.LinkedCharacterID);
        // Without a hero to borrow from, the request ends the link.
        Pays(new CharacterDNALinkReq { CharacterId = Vermil }, []);
        Assert.Equal(0, Net.dicCharacter[Vermil].netDNALinkInfo!.LinkedCharacterID);

        // 9999 is more than the 400 shards ever given, and coppers can't be turned into pinches.
        Refuses(new TransferDNAReq { TransferDNAList = [new() { ItemID = Shard, ItemCount = 9999 }] }, new TransferDNAReq { TransferDNAList = [new() { ItemID = Coppers, ItemCount = 1 }] });
        // Five shards go and the pinches come in, hence the minus sign.
        Pays(new TransferDNAReq { TransferDNAList = [new() { ItemID = Shard, ItemCount = 5 }] }, [(Shard, 5), (Pinch, -5 * Data.ITEM_TABLE_DICT[Shard].n_DNA_CONVERT)]);
    }

    [Fact]
    public void Moonstrikes_open_one_after_the_other_and_two_come_along()
    {
        Begin();
        FS_TABLE Row(int strike, int level) => Tables.GetFinalStrikeTable(strike, level)!;
        // A raise names the row of the level that the strike has now, not the one it goes to.
        FSLevelUpReq raise = new() { TableDataID = Row(1, 1).n_ID };
        Refuses(raise);
        Pays(new FSUnlockReq { TableDataID = Row(1, 1).n_ID }, []);
        // Strike 1 is open already, and strike 2 waits for its own item and for a higher level of
        // strike 1.
        Refuses(new FSUnlockReq { TableDataID = Row(1, 1).n_ID }, new FSUnlockReq { TableDataID = Row(2, 1).n_ID });
        Refuses(raise);                                                    // nothing to raise it with
        Give(RewardType.Item, Coppers, 1_000_000);
        Give(RewardType.Item, MoonWater, 5000);
        Give(RewardType.Item, Row(2, 1).n_UNLOCK_ID, 10);
        // Stops when strike 1 has the level that strike 2 asks for: a demand of 5 would mean four
        // raises, paid from rows 1 to 4.
        for (int level = 1; level < Row(2, 1).n_UNLOCK_LV; level++)
            Pays(new FSLevelUpReq { TableDataID = Row(1, level).n_ID }, [(MoonWater, Row(1, level).n_MATERIAL), (Coppers, Row(1, level).n_MONEY)]);
        Refuses(raise);                                                    // that was the price of another level
        Pays(new FSUnlockReq { TableDataID = Row(2, 1).n_ID }, [(Row(2, 1).n_UNLOCK_ID, Row(2, 1).n_UNLOCK_COUNT)]);

        STAR_TABLE star = Tables.GetStarTable(StarTableType.FinalStrike, 1, 0)!;
        FSUpgradeStarReq light = new() { FinalStrikeID = 1, UpgradeId = star.n_ID };
        Refuses(light);
        // Hands out exactly the price of one star.
        foreach ((int item, int amount) in Price(star.n_MATERIAL)) Give(RewardType.Item, item, amount);
        Pays(light, Price(star.n_MATERIAL));
        Refuses(light);

        // One that changes sides swaps with the other.
        Pays(new FSSetupReq { FinalStrikeID = 1, WieldPart = 1 }, []);
        Pays(new FSSetupReq { FinalStrikeID = 2, WieldPart = 2 }, []);
        Pays(new FSSetupReq { FinalStrikeID = 1, WieldPart = 2 }, []);
        // Strike 1 went to the second side, so strike 2, which was there, has moved to the first.
        Assert.Equal((2, 1), (Me.MainWeaponFSID, Me.SubWeaponFSID));
        // Strike 5 was never opened.
        Refuses(new FSSetupReq { FinalStrikeID = 5, WieldPart = 1 });
    }

    [Fact]
    public void A_weapon_is_built_fed_practised_and_taken_apart()
    {
        Begin();
        const int Barrel = 5, Cloth = 100001, Solder = 100011, Practice = 7, Brush = 300007, Crystals = 2;
        WEAPON_TABLE row = Data.WEAPON_TABLE_DICT[Barrel];
        WeaponInfo weapon() => Net.dicWeapon[Barrel];
        WeaponUnlockReq build = new() { WeaponID = Barrel };
        WeaponAddExpReq Feed(int amount, int item = Cloth) => new() { WeaponID = Barrel, ItemConsumptionList = [new() { ItemID = item, Amount = amount }] };
        // The cloth comes first, so that feeding fails below for want of the weapon and not of
        // cloth.
        Give(RewardType.Item, Cloth, 3000);
        Refuses(build);
        Refuses(Feed(1));                                                  // it isn't there yet
        Give(RewardType.Item, row.n_UNLOCK_ID, 400);
        Pays(build, [(row.n_UNLOCK_ID, row.n_UNLOCK_COUNT)]);
        Refuses(build);

        // One more than the 3000 held, a negative amount, and an item that was never given.
        Refuses(Feed(3001), Feed(-1), Feed(1, Solder));
        Pays(Feed(2000), [(Cloth, 2000)]);
        // There are 1000 cloth left, so it is the limit that refuses and not the purse.
        Refuses(Feed(1));                                                  // it has reached its owner

        // Practice takes the weapon's own points, step by step.
        int[] steps = [.. WeaponGrowth.Steps(Data.UPGRADE_TABLE_DICT.Values, row, 0).Select(step => step.n_ID)];
        WeaponExpertUpReq Practise(params ReadOnlySpan<int> ids) => new() { WeaponID = Barrel, ExpertType = 1, UpgradeIDList = [.. ids] };
        WeaponExpertTransferReq Fill(int amount) => new() { WeaponID = Barrel, TransferAmount = amount };
        Refuses(Practise(steps[0]));
        Refuses(Fill(1), Fill(-1));
        Give(RewardType.Item, Practice, 1000);
        Pays(Fill(1000), [(Practice, 1000)]);
        Refuses(Practise(steps[..5]));                                     // no coppers for so much
        Give(RewardType.Item, Coppers, 1_000_000);
        // A step can't be skipped or taken twice, and an empty list is no request.
        Refuses(Practise(steps[1]), Practise(steps[0], steps[0]), Practise());
        int points = Data.UPGRADE_TABLE_DICT[steps[0]].n_PROF + Data.UPGRADE_TABLE_DICT[steps[1]].n_PROF, paid = Data.UPGRADE_TABLE_DICT[steps[0]].n_MONEY + Data.UPGRADE_TABLE_DICT[steps[1]].n_MONEY;
        Pays(Practise(steps[0], steps[1]), [(Coppers, paid)]);
        // Two steps make two expert levels in all, and their points are gone from the 1000 filled
        // in.
        Assert.Equal((2, 1000 - points), (weapon().netExpertInfos!.Sum(e => e.ExpertLevel), weapon().netInfo!.Prof));

        // Skills want materials, some of them a star too; their levels go as far as the weapon's.
        WeaponUnlockSkillSlotReq Learn(int slot) => new() { WeaponID = Barrel, SkillSlot = (sbyte)slot };
        WeaponSkillUpReq Raise(int level) => new() { WeaponID = Barrel, SkillSlot = 1, TargetSkillLevel = (sbyte)level };
        PullWeaponLiRKSkillReq draw = new() { WeaponID = Barrel }, brush = new() { WeaponID = Barrel, UseSpecialItem = 1 };
        Refuses(Learn(1));
        for (int item = Dust; item <= Leaf; item++) Give(RewardType.Item, item, 500);
        // The materials are in the purse now, but the weapon has no star.
        Refuses(Learn(3), Learn(7));
        // The skill must be learned before it can be raised.
        Refuses(Raise(2));
        Pays(Learn(1), Price(row.n_PASSIVE_MATERIAL1));
        Refuses(Learn(1));
        // Now it is learned, but the skill points are still missing.
        Refuses(Raise(2));
        Give(RewardType.Item, Points, 20_000);
        // Level 1 is what the skill has, and 26 is above the weapon's level of 25.
        Refuses(Raise(1), Raise(Level + 1));
        Assert.True(SkillLevels.Price(Data.EXP_TABLE_DICT, 1, Level, out int learned, out int coppers));
        Pays(Raise(Level), [(Points, learned), (Coppers, coppers)]);

        // The last place is drawn: with stars, or with a brush.
        Refuses(draw, brush);
        Give(RewardType.Item, Brush, 2);
        // The first brush fills the empty place, so its skill is in SkillID; the second finds it
        // taken and leaves its skill in PulledSkillID.
        int held = Pays(brush, [(Brush, 1)]).LiRKSkillInfo!.SkillID, other = Pays(brush, [(Brush, 1)]).LiRKSkillInfo!.PulledSkillID;
        Assert.True(held != 0 && other != 0 && other != held);
        // Left without the wish for the new skill, the request keeps the old one and clears the
        // drawn one.
        ConfirmWeaponLiRKSkillReq keep = new() { WeaponID = Barrel };
        Pays(keep, []);
        Assert.Equal((held, 0), (weapon().netLirkSkillInfo!.SkillID, weapon().netLirkSkillInfo!.PulledSkillID));
        Refuses(keep);
        STAR_TABLE star = Tables.GetStarTable(StarTableType.Weapon, Barrel, 0)!;
        WeaponUpgradeStarReq light = new() { WeaponID = Barrel, UpgradeId = star.n_ID };
        Pays(light, Price(star.n_MATERIAL));
        Refuses(light);

        // All of it comes back but the materials, for a fee for each part.
        WeaponResetReq apart = new() { WeaponID = Barrel, ResetType = (sbyte)WeaponGrowth.Part.All };
        // Three parts are undone, so three fees are due. Practice returns only the points spent on
        // steps, not all 1000, and the coppers of the steps and of the skill come back together.
        Pays(apart, [(Crystals, 3 * VarnoConst.TAKEOUT_COST), (Cloth, -2000), (Practice, -points), (Points, -learned), (Coppers, -paid - coppers)]);
        // The star stays, and the skill stays learned but falls back to level 1.
        Assert.Equal((0, 1, 1), (weapon().netInfo!.Exp, weapon().netInfo!.Star, weapon().netSkillInfos!.Single().Level));
        // Nothing is left to take out.
        Refuses(apart);
        Pays(Feed(1), [(Cloth, 1)]);
        // Each round pays one fee, for experience alone, and feeds the same cloth back in. The
        // weapon thus holds something to take out when the crystals run short, and the last
        // refusal is about the fee.
        while (PlayerHelper.Instance.GetTotalJewel() >= VarnoConst.TAKEOUT_COST)
        {
            Pays(apart, [(Crystals, VarnoConst.TAKEOUT_COST), (Cloth, -1)]);
            Pays(Feed(1), [(Cloth, 1)]);
        }
        Refuses(apart);
    }
}
