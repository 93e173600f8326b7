using Varno.LocalServer.Operators;

namespace Varno.LocalServer;

/// <summary>Everything that a player has, in the four shares that a login asks for.</summary>
internal sealed class CollectorRules : AnswerRules
{
    public LoginRetrieveCollector1Res Answer(LoginRetrieveCollector1Req _, Call call)
    {
        ProfileRules.Complete(call);
        return new()
        {
            ItemList = [.. call.Player.Items.Values], CharacterList = [.. call.Player.Heroes.Values], CharacterSkillList = call.Player.HeroSkills,
            CharacterSkinList = call.Player.HeroLooks, CharacterDNAInfoList = call.Player.RecipeLines, CharacterDNALinkInfoList = call.Player.RecipeLinks,
            CardList = [.. call.Player.Cards.Values], CharacterCardSlotInfoList = call.Player.CardPlaces, CardDeployInfoList = call.Player.Decks, CardDeployNameInfoList = call.Player.DeckNames,
            RawExtData = Convert.ToBase64String(new TemDataWriter().Write("")),
        };
    }

    public LoginRetrieveCollector2Res Answer(LoginRetrieveCollector2Req _, Call call) => new()
    {
        WeaponList = [.. call.Player.Weapons.Values], WeaponExpertList = [.. call.Player.Weapons.Keys.SelectMany(call.Practice)], WeaponSkillList = call.Player.WeaponSkills,
        WeaponLiRKSkillList = call.Player.DrawnSkills, ChargeInfoList = [.. call.Player.Charges.Values], TutorialList = call.Player.Tutorials,
        BenchWeaponInfoList = [.. call.Player.Rack.Values], PlayerServiceInfoList = [.. call.Player.Services.Values],
        FSList = [.. call.Player.Moonstrikes.Values], ChipList = [.. call.Player.Chips.Values], EquipmentList = [.. call.Player.Gear.Values], PlayerEquipList = [.. call.Player.GearParts.Values],
    };

    public LoginRetrieveCollector3Res Answer(LoginRetrieveCollector3Req _, Call call)
    {
        Letters.Deliver(call);
        GearRules.TellOfHammering(call);
        return new()
        {
            StageClearList = [.. call.Player.Stages.Values], StageSecretList = call.Player.Secrets, TowerBossInfoList = call.Player.TowerBosses, GalleryList = call.Player.Gallery, GalleryExpList = call.Player.GalleryExp, GalleryCardList = call.Player.CardGallery,
            ResearchInfoList = [.. call.Player.Benches.Values], ResearchRecordList = [.. call.Player.Tests.Values],
            FreeResearchInfoList = [.. call.Player.FreeTests.Values],
            CompletedMissionList = [.. call.Player.Missions.Values], MailListCount = (short)MailRules.Open(call).Count,
            ReservedMailList = call.Player.KeptMails.FindAll(mail => mail.RecycleTime >= call.Now), SystemContextList = Letters.Words(call.Player),
        };
    }

    public LoginRetrieveCollector4Res Answer(LoginRetrieveCollector4Req _, Call call) => new()
    {
        ShopRecordList = [.. call.Player.Bought.Values], GachaEventRecordList = [.. call.Player.Openings.Values], GachaGuaranteeRecordList = [.. call.Player.WheelGauges.Values],
        BoxGachaStatusList = [.. call.Player.Boxes.Values], BREventInfoList = RushRules.Told(call), MultiPlayGachaRecordList = call.Player.Sparring.Draws, ExEventList = RecurringEvents.Told(call.Tables),
        ExShopInfoList = call.Tables.Operators.Goods, ExGachaEventInfoList = call.Tables.Operators.Openings, ExGachaInfoList = call.Tables.Operators.Prizes,
        ExItemList = call.Tables.Operators.Items, ExBannerList = RecurringEvents.Banners(call.Tables),
    };
}
