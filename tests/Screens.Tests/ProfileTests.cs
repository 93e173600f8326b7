using System.Text;
using Varno.Game.Friends;
using Varno.Game.Heroes;
using Varno.Screens.Profile;
using Varno.Screens.Rewards;

namespace Varno.Screens.Tests;

public class ProfileTests : ScreenFixture
{
    private const int Celadon = 2, Face = 900000, OpenLate = 5, Late = 700005, Coppers = 1;

    /// <summary>No server answers for an id as long as this.</summary>
    private static readonly string Silent = new('7', 99);

    private static string Pack(string json) => Convert.ToBase64String(LZ4Helper.EncodeWithHeader(Encoding.UTF8.GetBytes(json)));

    [Fact]
    public void Faces_and_titles_are_worn_by_whoever_has_won_them()
    {
        AssertRefused(new SetPortraitReq { PortraitItemID = Face + Celadon });
        Give(RewardType.Character, Celadon);
        Assert.Equal(Face + Celadon, Ask(new SetPortraitReq { PortraitItemID = Face + Celadon }).PlayerInfo!.PortraitID);
        AssertRefused(new SetPortraitReq { PortraitItemID = Coppers });     // owned, but no face
        AssertRefused(new SetTitleReq { TitleItemID = OpenLate });
        Give(RewardType.Item, Late);
        Ask(new SetTitleReq { TitleItemID = OpenLate });
        Assert.Equal((OpenLate, Face + Celadon), (Me.TitleID, Me.PortraitID));
        Ask(new SetTitleReq());
        Assert.Equal(0, Me.TitleID);
    }

    [Fact]
    public void Titles_stay_new_until_somebody_looks_at_them()
    {
        Give(RewardType.Item, Late);
        PlayerCustomizeUI page = Open<PlayerCustomizeUI>("UI_PlayerCustomize", ui => ui.Setup(PlayerCustomizeUI.PlayerCustomizeTab.PC_AVATAR));
        page.OnTab(1);
        Assert.Equal(OpenLate, Part<SignPage>(page, "SignPage").Shown.First(row => Net.dicItem.ContainsKey(row.n_GET_VALUE1)).n_ID);     // the newest first
        page.OnClickCloseBtn();
        Gone(page);
        Assert.Contains(OpenLate, Save.HashSignShowNewHint);
        page = Open<PlayerCustomizeUI>("UI_PlayerCustomize", ui => ui.Setup(PlayerCustomizeUI.PlayerCustomizeTab.PC_AVATAR));
        page.OnClickCloseBtn();
        Gone(page);
        Assert.Contains(OpenLate, Save.HashSignShowNewHint);                // a look at the faces forgets nothing
    }

    /// <summary>Half as many heroes again as there are today, all of them with recipes and levels of their own.</summary>
    [Fact]
    public void A_crew_may_grow_and_is_still_seen_whole()
    {
        var dice = new Random(1);
        int all = Data.CHARACTER_TABLE_DICT.Count * 3 / 2;
        for (int hero = 1; hero <= all; hero++)
        {
            var full = new CharacterInfo { netInfo = new() { CharacterID = hero, Star = 5, State = 1, PveCount = dice.Next(1000), PvpCount = dice.Next(1000) }, netDNALinkInfo = new() { CharacterID = hero } };
            for (int slot = 1; slot <= 8; slot++)
            {
                full.netSkillDic[(CharacterSkillSlot)slot] = new() { CharacterID = hero, Slot = (sbyte)slot, Level = (short)dice.Next(60), Extra = (short)dice.Next(6) };
                full.netDNAInfoDic[slot] = new() { CharacterID = hero, SlotID = slot, SkillID = dice.Next(30000, 31000) };
            }
            Net.dicCharacter[hero] = full;
        }
        VarnoCommunityManager.Instance.UpdateCommunityPlayerInfo();
        string self = GameServerService.Instance.PlayerIdentify;
        RSGetTargetInfo? seen = null;
        SignalDispatcher.Instance.AddHandler(CC.RSGetTargetInfo, message => seen = (RSGetTargetInfo)message!, isOnce: true);
        CCSocketClient.Instance.SendProtocol(FlatBufferCCHelper.CreateRQGetTargetInfo(self));
        Until(() => seen is not null);
        Assert.Equal(all, PackedText.Read<CharacterInfo>(seen!.Value.CharJSON).Count);
    }

    [Fact]
    public void Whoever_leaves_before_a_profile_has_come_can_go_on()
    {
        PlayerInfoMainUI page = Open<PlayerInfoMainUI>("UI_PlayerInfoMain", ui => ui.Setup(Silent));
        Assert.True(UIManager.Instance.IsConnecting);
        page.OnClickCloseBtn();
        Gone(page);
        Until(() => !UIManager.Instance.IsConnecting);
    }

    [Fact]
    public void The_page_of_somebody_who_has_gone_closes_by_itself()
    {
        PlayerInfoMainUI? page = null;
        UI.Open(new ScreenId<PlayerInfoMainUI>("UI_PlayerInfoMain"), ui => (page = ui).Setup("77"));
        Until(() => page is not null);
        Gone(page!);
    }

    /// <summary>Profiles come from other people's machines.</summary>
    [Fact]
    public void Of_a_broken_profile_what_can_be_read_is_shown_and_answers_about_others_are_not()
    {
        PlayerInfoMainUI page = Open<PlayerInfoMainUI>("UI_PlayerInfoMain", ui => ui.Setup(Silent));
        Tell("78", "Somebody", "");
        Assert.NotEqual("Somebody", Part<Text>(page, "PlayerNameText").Value);
        Tell(Silent, "Orla", Pack("""{"1":{"netInfo":{"WeaponID":1}},"2":null,"3":{},"999":{"netInfo":{"WeaponID":999}}}"""));
        Assert.Equal("Orla", Part<Text>(page, "PlayerNameText").Value);
        Assert.Equal("1", Part<Text>(page, "textCount", 1).Value);
        // Whoever tells of one thing thousands of times has one.
        string many = string.Join(',', Enumerable.Range(1, 20_000).Select(i => $"\"{i}\":{{\"netInfo\":{{\"WeaponID\":1}}}}"));
        Tell(Silent, "Orla", Pack("{" + many + "}"), $"[999{string.Concat(Enumerable.Repeat(",1", 20_000))}]");
        foreach (string grid in new[] { "HOMETOP_ITEM", "SIGN_NAME" }) Assert.Equal("1", Part<Transform>(page, grid).SceneObject.GetAllBelow<Text>(includeOff: true).First(text => text.SceneObject.Name == "textCount").Value);

        static void Tell(string id, string name, string weapons, string titles = "[1,999]") => SignalDispatcher.Instance.Dispatch(CC.RSGetTargetInfo, FlatBufferCCDeserializer.Deserialize(CC.RSGetTargetInfo,
            FlatBufferCCHelper.CreateRSGetTargetInfo(JsonHelper.Serialize(new SocketPlayerHUD { m_PlayerId = id, m_Name = name, m_StandbyCharID = 999, m_MainWeaponID = 999, m_Level = 9999 }),
                "{", "no base", weapons, Pack("["), Convert.ToBase64String([255, 255, 255, 127, 0]), "", Pack(titles)).Data!));
    }

    [Fact]
    public void The_own_strength_says_what_worn_sets_add_to_it()
    {
        const int TinHelmet = 11, TinApron = 12, Health = 0, Attack = 1;
        foreach (int piece in new[] { TinHelmet, TinApron }) Give(RewardType.Equipment, piece);
        PlayerInfoMainUI page = Open<PlayerInfoMainUI>("UI_PlayerInfoMain", ui => ui.Setup(""));
        string before = Value(Health), attack = Value(Attack);
        foreach (NetEquipmentInfo piece in Net.dicEquip.Values.Select(piece => piece.netEquipmentInfo!).ToArray()) Ask(new EquipEquipmentReq { EquipmentID = piece.EquipmentID });
        page.Setup("");
        Assert.DoesNotContain("%", before);
        Assert.EndsWith("+8%</color>", Value(Health));
        Assert.Equal(attack, Value(Attack));

        // A new level shows both together, as a fight does.
        LvupUI level = Open<LvupUI>("UI_lvup", ui => ui.Play());
        PlayerStatus whole = StatusHelper.Instance.GetPlayerFinalStatus();
        Until(() => New("textHp") == (whole.nHP * 108 / 100).Grouped());
        Assert.Equal(whole.nATK.Grouped(), New("textAtk"));

        string New(string value) => Part<Text>(level, value, 1).Value;
        string Value(int row) => Part<Text>(page, "stats", row).Value;
    }

    [Fact]
    public void What_was_unfolded_stays_so_when_the_player_has_dressed_up()
    {
        for (int hero = 1; hero <= 40; hero++) Give(RewardType.Character, hero);
        PlayerInfoMainUI page = Open<PlayerInfoMainUI>("UI_PlayerInfoMain", ui => ui.Setup(""));
        page.OnTab(1);
        ProfileGrid heroes = Part<ProfileGrid>(page, "HOMETOP_CHARACTER");
        heroes.OnClickMore();
        int all = heroes.SceneObject.GetAllBelow<CommonIconBase>().Length;
        Assert.True(all > 6);
        page.OnShowPlayerFrameInfo();
        PlayerCustomizeUI looks = Shown<PlayerCustomizeUI>("UI_PlayerCustomize");
        LoopScroll faces = Part<LoopScroll>(looks, "portraits");
        Until(() => faces.Total > 0);
        looks.SceneObject.GetAllBelow<PortraitCell>().Single(face => face.SceneObject.Name == $"portrait_{Face + Celadon}").OnClick();
        faces.Normalized = Vector2.One;
        int first = faces.ItemStart;
        Assert.True(first > 0);
        looks.OnClickUseIcon();
        Until(() => Me.PortraitID == Face + Celadon);
        Frames(2);
        Assert.Equal(first, faces.ItemStart);
        looks.OnClickCloseBtn();
        Gone(looks);
        Assert.Equal(all, heroes.SceneObject.GetAllBelow<CommonIconBase>().Length);
    }
}
