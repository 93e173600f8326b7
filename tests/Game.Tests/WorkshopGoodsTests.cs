/*
 * Plays the making, raising, wearing and giving up of chips, equipment and cards through requests,
 * and reads the outcome from the client's own records. Tests open with Begin, which starts the
 * game, logs in and lifts the player to a level. After that Give hands out materials, Ask sends a
 * request that has to succeed, and AssertRefused one that has to fail. Counts and ids run on from
 * step to step within a test, so a changed amount early on shifts the numbers checked later.
 */
namespace Varno.Game.Tests;

/// <summary>What is worn and collected, between client and server.</summary>
public sealed class WorkshopGoodsTests : ServedGame
{
    private const int Coppers = 1, Solder = 100011, Tin = 440001, Rivet = 210001;

    /// <summary>
    /// Reads the client's count, so it also shows whether the answer to a request has reached the
    /// client.
    /// </summary>
    private static int Held(int item) => PlayerHelper.Instance.GetItemValue(item);

    private void Begin(int level)
    {
        Start();
        Login();
        // The total of a row is what it takes to leave that level, so level 10 needs the total of
        // row 9. The check at the end catches tables for which this no longer holds.
        Give(RewardType.Item, VarnoConst.ITEMID_PLAYER_EXP, Data.EXP_TABLE_DICT[level - 1].n_TOTAL_RANKEXP);
        Give(RewardType.Item, Coppers, 100000);
        Assert.Equal(level, PlayerHelper.Instance.GetLV());
    }

    [Fact]
    public void A_chip_is_made_from_parts_raised_and_set_into_weapons_that_it_fits()
    {
        Begin(10);
        const int Moth = 1, Parts = 430001, Pulse = 1, Blade = 3;
        // Nothing has been given yet, so the parts are lacking. Of the 30 that follow, making the
        // chip takes 20 and leaves 10.
        AssertRefused(new UnlockChipReq { ChipID = Moth });
        Give(RewardType.Item, Parts, 30);
        Ask(new UnlockChipReq { ChipID = Moth });
        // Looks the record up at each call, so a check sees the newest state even if an answer has
        // replaced the object.
        NetChipInfo Chip() => Net.dicChip[Moth].netChipInfo!;
        Assert.Equal((10, 0, 0, 0), (Held(Parts), Chip().Exp, Chip().Star, Chip().Analyse));
        AssertRefused(new UnlockChipReq { ChipID = Moth });

        Give(RewardType.Item, Solder, 1000);
        // One Solder is worth 100 Exp: three make 300 and leave 1000 - 3 = 997.
        Ask(new UpgradeLevelChipReq { ChipID = Moth, ItemConsumptionList = [new() { ItemID = Solder, Amount = 3 }] });
        Assert.Equal((300, 997), (Chip().Exp, Held(Solder)));
        // Not beyond the player's own level, not with things for something else, and not with less than nothing.
        AssertRefused(new UpgradeLevelChipReq { ChipID = Moth, ItemConsumptionList = [new() { ItemID = Solder, Amount = 900 }] });
        AssertRefused(new UpgradeLevelChipReq { ChipID = Moth, ItemConsumptionList = [new() { ItemID = 100001, Amount = 1 }] });
        // Taking away a negative amount would add to the stock.
        AssertRefused(new UpgradeLevelChipReq { ChipID = Moth, ItemConsumptionList = [new() { ItemID = Solder, Amount = -1 }] });

        Ask(new UpgradeStarChipReq { ChipID = Moth });
        AssertRefused(new UpgradeStarChipReq { ChipID = Moth });
        Give(RewardType.Item, 200002, 100);
        Give(RewardType.Item, 200003, 100);
        // Analyse rises by one with each request, from 0 to 5, and the sixth request is refused.
        for (int i = 0; i < 5; i++) Ask(new AnalyseChipReq { ChipID = Moth });
        AssertRefused(new AnalyseChipReq { ChipID = Moth });
        // Exp still stands at 300, so the refused requests have added nothing. The 10 parts left
        // after the making are used up.
        Assert.Equal((300, 1, 5, 0), (Chip().Exp, Chip().Star, Chip().Analyse, Held(Parts)));

        Give(RewardType.Weapon, Pulse);
        Give(RewardType.Weapon, Blade);
        AssertRefused(new EquipChipReq { ChipID = Moth, AddWeaponIDList = [new() { WeaponID = Blade }] });
        // The chip is noted on the weapon's record, not on its own; 0 there means that none is set
        // in.
        Ask(new EquipChipReq { ChipID = Moth, AddWeaponIDList = [new() { WeaponID = Pulse }] });
        Assert.Equal(Moth, Net.dicWeapon[Pulse].netInfo!.Chip);
        Ask(new EquipChipReq { ChipID = Moth, RemoveWeaponIDList = [new() { WeaponID = Pulse }] });
        Assert.Equal(0, Net.dicWeapon[Pulse].netInfo!.Chip);
    }

    [Fact]
    public void What_went_into_a_chip_comes_out_again_and_no_more()
    {
        Begin(10);
        const int Moth = 1, Parts = 430001, Lids = 200002, Clay = 200003, Crystals = 2;
        foreach (int item in new[] { Parts, Solder, Lids, Clay, Crystals }) Give(RewardType.Item, item, 200);
        Ask(new UnlockChipReq { ChipID = Moth });
        int[] Materials() => [Held(Parts), Held(Solder), Held(Lids), Held(Clay)];
        // Counted after the making, because the parts that went into the chip itself don't come
        // back.
        int[] before = Materials();
        int crystals = PlayerHelper.Instance.GetTotalJewel();
        NetChipInfo Chip() => Net.dicChip[Moth].netChipInfo!;
        ChipResetReq Take(ChipGrowth.Part parts) => new() { ChipID = Moth, ResetType = (sbyte)parts };
        // A new chip has nothing to take out, and the refusal must not cost crystals either, as
        // the sum at the end shows.
        AssertRefused(Take(ChipGrowth.Part.All));

        Ask(new UpgradeLevelChipReq { ChipID = Moth, ItemConsumptionList = [new() { ItemID = Solder, Amount = 3 }] });
        for (int i = 0; i < 2; i++) Ask(new UpgradeStarChipReq { ChipID = Moth });
        for (int i = 0; i < 3; i++) Ask(new AnalyseChipReq { ChipID = Moth });
        Ask(Take(ChipGrowth.Part.Stars));
        Assert.Equal((300, 0, 3), (Chip().Exp, Chip().Star, Chip().Analyse));
        // The stars are back at 0 by now, so there is nothing left to pay for.
        AssertRefused(Take(ChipGrowth.Part.Stars));
        Ask(Take(ChipGrowth.Part.All));
        Assert.Equal((0, 0, 0), (Chip().Exp, Chip().Star, Chip().Analyse));
        Assert.Equal(before, Materials());
        // Four resets were asked for and two were granted, so the price is paid twice.
        Assert.Equal(crystals - 2 * VarnoConst.TAKEOUT_COST, PlayerHelper.Instance.GetTotalJewel());
    }

    [Fact]
    public void Gear_is_made_worn_hammered_and_melted_down()
    {
        Begin(10);
        const int Chest = 11, Apron = 1;
        Give(RewardType.Equipment, Apron);
        // Single also demands that the player begins without any equipment.
        int apron = Net.dicEquip.Keys.Single();
        Ask(new EquipEquipmentReq { EquipmentID = apron });
        AssertRefused(new ComposeEquipmentReq { EquipItemID = Chest });
        Give(RewardType.Item, Tin, 10);
        NetEquipmentInfo made = Ask(new ComposeEquipmentReq { EquipItemID = Chest }).EquipmentInfo!;
        EQUIP_TABLE row = Data.EQUIP_TABLE_DICT[Chest];
        Assert.Equal(0, Held(Tin));
        // The values differ from piece to piece within the limits of the row, so only the range
        // can be checked.
        Assert.InRange(made.DefParam, row.n_DEF_MIN, row.n_DEF_MAX);
        Assert.InRange(made.HpParam, row.n_HP_MIN, row.n_HP_MAX);
        Assert.InRange(made.LukParam, row.n_LUK_MIN, row.n_LUK_MAX);

        // Both are for the chest: one takes the other's place.
        Ask(new EquipEquipmentReq { EquipmentID = made.EquipmentID });
        Assert.Equal((0, 1), (Net.dicEquip[apron].netEquipmentInfo!.Equip, Net.dicEquip[made.EquipmentID].netEquipmentInfo!.Equip));

        Give(RewardType.Item, Rivet, 1000);
        Ask(new PowerUpEquipmentReq { EquipmentID = made.EquipmentID, EnhanceLv = 10 });
        // The level is kept under the part of the body and not on the piece that was named in the
        // request.
        Assert.Equal(10, Net.dicEquipEnhance[EquipPartType.UpperBody].netPlayerEquipInfo!.EnhanceLv);
        AssertRefused(new PowerUpEquipmentReq { EquipmentID = made.EquipmentID, EnhanceLv = 1 });

        // What is worn can't be melted down. The apron can, because the new piece has pushed it
        // off.
        AssertRefused(new DecomposeEquipmentReq { EquipmentIDList = [made.EquipmentID] });
        Ask(new DecomposeEquipmentReq { EquipmentIDList = [apron] });
        Assert.Equal([made.EquipmentID], Net.dicEquip.Keys);
    }

    [Fact]
    public void Cards_are_single_and_what_is_dear_stays()
    {
        Begin(10);
        Give(RewardType.Card, 2, 4);
        Give(RewardType.Card, 5);
        // In order of their sequence ids the four copies of card 2 come first and card 5 last, at
        // index 4.
        int[] cards = [.. Net.dicCard.Keys.Order()];
        Assert.Equal(5, cards.Length);
        Ask(new ProtectedCardReq { CardSeqID = cards[1], SetStatus = 1 });
        Ask(new EquipCardReq { CharacterID = Me.StandbyChara, CharacterCardSlot = 1, CardSeqID = cards[2] });
        // The end of the range is exclusive: these are cards[1], which is protected, and cards[2],
        // which is worn. Each goes along with the free cards[0], so one dear card has to stop the
        // whole request.
        foreach (int dear in cards[1..3])
        {
            AssertRefused(new CardSellReq { CardSeqIDList = [cards[0], dear] });
            AssertRefused(new CardFusionReq { CardSeqID = cards[0], MaterialCardSeqID = [dear] });
        }
        // A copy adds a star, every card its experience.
        Ask(new CardFusionReq { CardSeqID = cards[0], MaterialCardSeqID = [cards[3], cards[4]] });
        NetCardInfo fused = Net.dicCard[cards[0]].netCardInfo!;
        // cards[3] is another card 2 and cards[4] is card 5, so two materials bring one star but
        // 100 Exp together. Of five cards 5 - 2 = 3 remain.
        Assert.Equal((1, 100, 3), (fused.Star, fused.Exp, Net.dicCard.Count));
        // Counted right before the sale, so that only its proceeds make the difference.
        int coppers = Held(Coppers);
        Ask(new CardSellReq { CardSeqIDList = [cards[0]] });
        Assert.True(Held(Coppers) > coppers && !Net.dicCard.ContainsKey(cards[0]));
    }
}
