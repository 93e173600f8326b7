using System.Text;
using Varno.Game.Friends;
using Varno.Game.Guild;
using Varno.Game.Home;
using Varno.Game.Stages;

namespace Varno.Game.Tests;

public class SharedWidgetTests : WidgetFixture
{
    [Fact]
    public void A_menu_opens_the_wanted_page_once_and_follows_clicks()
    {
        var heard = new List<string>();
        StorageInfo Entry(string key, int subs = 0) => new(key, SubCount: subs, ClickCb: e => heard.Add(((StorageInfo)e!).L10nKey));
        StorageInfo[] entries = [Entry("COMMON_OK"), Entry("COMMON_TIP", 2), Entry("COMMON_NO")];
        (entries[1].Sub[0], entries[1].Sub[1]) = (Entry("COMMON_YES"), Entry("COMMON_CANCEL"));
        SceneObject? menu = null;
        StorageGenerator.Load("StorageComp00", [.. entries], 1, 7, Page, made => menu = (SceneObject)made!);
        Until(() => menu is not null);
        Assert.Equal(["COMMON_YES"], heard);

        StorageCompUnit Unit(StorageInfo entry) => menu!.GetAllBelow<StorageCompUnit>(includeOff: true).First(u => u.StorageInfo == entry);
        Frames(30);
        Click(Unit(entries[1].Sub[1]));
        Click(Unit(entries[1].Sub[1]));                      // it is chosen already
        Click(Unit(entries[2]));
        Click(Unit(entries[1]));
        Click(Unit(entries[1]));
        Assert.Equal(["COMMON_YES", "COMMON_CANCEL", "COMMON_NO", "COMMON_TIP", "COMMON_YES"], heard);
        Assert.True(Part(Unit(entries[1]), "btn").Get<Button>()!.Interactable, "arrows can't reach the chosen tab");
    }

    [Fact]
    public void Pictures_with_words_follow_the_language()
    {
        L10nRawImage Image() => new SceneObject("Banner", new RectTransform()).Add<L10nRawImage>();
        L10nRawImage first = Image(), second = Image();
        Texture? told = null;
        first.Init(L10nRawImage.ImageType.Banner, "welcome", t => told = t);
        Until(() => told is not null);
        second.Init(L10nRawImage.ImageType.Banner, "welcome");
        Assert.Same(told, second.Texture);                  // nothing is fetched twice

        LocalizationManager.Instance.ChooseLanguage(Language.Japanese);
        Until(() => first.Texture is not null && first.Texture != told && first.Texture == second.Texture);

        // A picture that can't be had takes the place of no other.
        bool answered = false;
        second.Init(L10nRawImage.ImageType.Banner, "nowhere", _ => answered = true);
        Until(() => answered);
        Assert.Null(second.Texture);
        Assert.Equal(["welcome"], LocalizationManager.Instance.dictCacheTexture.Keys);
    }

    [Fact]
    public void Every_value_has_a_row_of_its_own_in_the_room_that_there_is()
    {
        var rows = Put<StatusRows>("StatusRows");
        rows.Show(new() { nATK = 1, nHP = 2, nHIT = 3, nZOR = 4, nLuck = 5, nBattlePower = 6 });
        Rect[] seen = [.. rows.SceneObject.GetAllBelow<PanelUpgradeInfoHelper>().Select(r => r.SceneObject.Rect!.Rect)];
        Assert.Equal(6, seen.Length);
        Assert.All(seen, r => Assert.InRange(r.Height, 20, 200 / 6f));
    }

    [Fact]
    public void A_stage_shows_how_far_the_player_has_come()
    {
        var icon = Put<StageIcon>("StageIcon");
        Dictionary<int, STAGE_TABLE> stages = Data.STAGE_TABLE_DICT;
        StageIcon.STAGE_STATUS Of(int id)
        {
            icon.SetStageInfo(stages[id]);
            return icon.GetStatus();
        }
        void Record(int id, sbyte star, int clears) => Net.dicStage[id] = new() { netStageInfo = new() { StageID = id, Star = star, ClearCount = clears } };
        Assert.Equal((StageIcon.STAGE_STATUS.OPEN, StageIcon.STAGE_STATUS.LOCKED), (Of(111), Of(121)));
        Frames(60);
        Assert.Equal(("m_background", true), (Seen(icon, "m_background", "m_starsRoot"), Part(icon, "m_background").Get<Image>()!.IsUnfired));
        Record(111, 3, 0);
        Assert.Equal((StageIcon.STAGE_STATUS.OPEN, StageIcon.STAGE_STATUS.LOCKED), (Of(111), Of(121)));
        Record(111, 7, 1);
        Assert.Equal((StageIcon.STAGE_STATUS.PERFECT, StageIcon.STAGE_STATUS.OPEN), (Of(111), Of(121)));
        icon.PlayEnableEffect(0.5f);
        icon.SetStatus(StageIcon.STAGE_STATUS.NEWSTAGE);     // it still waits for its turn to come into sight
        Frames(20);
        CanvasGroup sight = icon.SceneObject.Get<CanvasGroup>()!;
        Assert.Equal(0, sight.Alpha);
        Frames(70);
        Assert.Equal(("m_newStage", 1), (Seen(icon, "m_newStage", "m_cleared"), sight.Alpha));
    }

    [Fact]
    public void A_panel_tells_what_an_upgrade_changes_and_what_there_is_too_little_of()
    {
        var panel = Put<PanelUpgradeInfoHelper>("PanelUpgradeInfo");
        string Shown() => string.Join(' ', panel.SceneObject.GetAllBelow<Text>().Select(t => t.Value));
        panel.Setup("Members", 20, 1250);
        Assert.Equal("Members 20 1,250", Shown());
        panel.Setup("Members", 1250);
        Assert.Equal("Members 1,250", Shown());

        var coppers = Put<PanelValueBeforeAfterHelper>("PanelValueBeforeAfter_1");
        Color After(int value)
        {
            coppers.Setup(0, value, checkAfter: true);
            return Part(coppers, "_textValueAfter").Get<Text>()!.Color;
        }
        Assert.Equal((coppers._colorTextNotEnough, coppers._colorTextEnough), (After(-1), After(0)));
        Assert.NotEqual(After(-1), After(0));
    }

    [Fact]
    public void A_guild_asks_for_no_more_power_than_it_may()
    {
        var panel = Put<PanelPowerDemandHelper>("PanelPowerDemand");
        panel.Setup(80, 50);
        Assert.Equal(50, panel.Value);
        panel.Setup(0, 50000);
        InputField field = panel.SceneObject.GetBelow<InputField>()!;
        foreach ((string typed, string shown) in new[] { ("007", "7"), ("abc", "0"), ("-5", "0"), ("50000", "50000") })
        {
            field.Value = typed;
            Assert.Equal(shown, field.Value);
        }
        field.Value = "99999999999";
        Assert.Equal(("50000", false), (field.Value, field.Interactable));
        Until(() => UI.Find(CommonUI.Id) is { IsLock: false });
        UI.Find(CommonUI.Id)!.OnClickYes();
        Assert.True(field.Interactable);
    }

    [Fact]
    public void A_red_mark_looks_again_when_the_news_concern_it()
    {
        Image mark = new SceneObject("Mark", new RectTransform()).Add<Image>();
        mark.SceneObject.IsOn = false;
        mark.SceneObject.Add<IconHintChk>().hintType = IconHintChk.HINT_TYPE.MAIL;
        mark.SceneObject.IsOn = true;
        Assert.Equal(0, mark.Color.A);
        Net.dicMail[1] = new() { netMailInfo = new() };
        void Tell(IconHintChk.HINT_TYPE news) => GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_HOMETOP_HINT, news);
        Tell(IconHintChk.HINT_TYPE.RESEARCH);
        Assert.Equal(0, mark.Color.A);
        Tell(IconHintChk.HINT_TYPE.MAIL);
        Assert.Equal(1, mark.Color.A);
        Net.dicMail.Clear();
        Tell(IconHintChk.HINT_TYPE.ALL);
        Assert.Equal(0, mark.Color.A);
    }

    [Fact]
    public void A_beginner_is_called_to_friends_as_soon_as_he_has_any()
    {
        Assert.False(IconHintChk.IsKnown(IconHintChk.HINT_TYPE.FRIEND));
        VarnoCommunityManager.Instance.dicFriend["ann"] = new();
        Assert.True(IconHintChk.IsKnown(IconHintChk.HINT_TYPE.FRIEND));
    }

    [Fact]
    public void The_server_is_asked_once_at_a_time_whether_an_event_waits()
    {
        using var server = new FaultyServer(Folder);
        ServerConfig.Instance.ServerSetting!.Platform.Notification = server.Address + "/mark";
        Image mark = new SceneObject("Mark", new RectTransform()).Add<Image>();
        IconHintChk check = mark.SceneObject.Add<IconHintChk>();
        check.hintType = IconHintChk.HINT_TYPE.OPERATION_EVENT;
        // Whoever has just begun isn't called everywhere.
        check.OnUpdateHintIcon(IconHintChk.HINT_TYPE.ALL);
        Frames(30);
        Assert.Empty(server.Asked);
        Net.playerInfo.netPlayerInfo = new() { Exp = Data.EXP_TABLE_DICT[VarnoConst.OPENRANK_STAGE_CORP].n_TOTAL_RANKEXP };
        foreach ((string answer, int shown) in new[] { ("""{"result":"1"}""", 1), ("""{"result":"0"}""", 0), ("""{"result":"1"}""", 1), ("closed", 0), ("", 0) })
        {
            server.Files["mark"] = Encoding.UTF8.GetBytes(answer);
            server.Asked.Clear();
            check.OnUpdateHintIcon(IconHintChk.HINT_TYPE.ALL);
            check.OnUpdateHintIcon(IconHintChk.HINT_TYPE.OPERATION_EVENT);
            Frames(30);
            Assert.Equal((shown, 1), ((int)mark.Color.A, server.Asked.Count));
        }
    }

    [Fact]
    public void A_fault_in_what_waited_for_content_locks_nobody_out()
    {
        SceneObject block = UIManager.Instance.Transform.FindDeep("Block")!.SceneObject;
        bool came = false;
        AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("ui/UI_Guide", "UI_Guide", _ =>
        {
            came = true;
            throw new InvalidOperationException("a test");
        });
        Assert.True(block.IsOn);
        Until(() => came);
        Frames(2);
        Assert.False(block.IsOn);
    }

    [Fact]
    public void Whose_portrait_is_unknown_shows_the_first()
    {
        PlayerIconBase icon = Put<PlayerIconBase>("PlayerIconBase");
        foreach ((int id, string shown) in new[] { (900003, "icon_ITEM_009_003"), (5, "icon_ITEM_009_001") })
        {
            icon.Setup(id);
            Until(() => Part(icon, "IconImage").Get<Image>()!.Sprite?.Name == shown);
        }
    }

    [Fact]
    public void A_picture_that_comes_late_never_replaces_a_newer_one()
    {
        AssetBundleScriptableObject names = AssetBundleScriptableObject.Instance;
        var o = new SceneObject("Portrait", new RectTransform());
        o.Transform.SetParent(Page, false);
        Image image = o.Add<Image>();
        string portrait = "icon_" + Tables.GetCharacterTable(5)!.s_ICON, bundle = names.GetIconCharacter(portrait), frame = names.GetIconRareFrameSmall(3);
        image.LoadCommon(frame, Color.White);
        Until(() => image.Sprite is not null);
        image.Load(bundle, portrait, Color.White);
        image.LoadCommon(frame, Color.White);
        Image fresh = new SceneObject("Fresh", new RectTransform()).Add<Image>();
        fresh.Load(bundle, portrait, Color.White);
        Assert.Equal(Color.Clear, fresh.Color);
        Until(() => AssetsBundleManager.Instance.IsAtHand(bundle));
        Frames(10);
        Assert.Equal(Color.White, fresh.Color);
        Assert.Equal(frame, image.Sprite?.Name, ignoreCase: true);
    }

    [Fact]
    public void A_background_fades_to_the_last_one_that_was_chosen()
    {
        var o = new SceneObject("Background", new RectTransform());
        o.Transform.SetParent(Page, false);
        new SceneObject("Evening", new RectTransform()).Transform.SetParent(o.Transform, false);
        VarnoBgExt background = o.Add<VarnoBgExt>();
        string Shown() => string.Join(' ', Enumerable.Range(0, o.Transform.ChildCount).Select(i => o.Transform.Child(i).SceneObject.Name.Split('(')[0].Trim()));
        background.ChangeBackground("bg_stage_002");
        background.ChangeBackground("bg_stage_001");
        Until(() => o.Transform.ChildCount > 1);
        Frames(60);
        Assert.Equal("Evening bg_stage_001", Shown());
        background.ChangeBackground("bg_stage_002");
        Frames(60);
        Assert.Equal("Evening bg_stage_002", Shown());
        // Where there is none the page's own evening comes back.
        foreach (string none in new[] { "null", "nowhere" })
        {
            background.ChangeBackground(none);
            Frames(60);
            Assert.Equal("Evening", Shown());
        }
    }
}
