using Varno.Game.Stages;
using Varno.Screens.Rewards;
using Varno.Screens.Stages;

namespace Varno.Screens.Tests;

public class StoryMapTests : ScreenFixture
{
    private const int First = 111, Second = 121;

    private static STAGE_TABLE Row(int stage) => Data.STAGE_TABLE_DICT[stage];

    [Fact]
    public void The_way_to_a_new_stage_opens_and_the_map_remembers_the_area()
    {
        StoryStageSelectUI map = Open<StoryStageSelectUI>("UI_StoryStageSelect", ui => ui.Setup(true));
        StageIcon[] icons = map.SceneObject.GetAllBelow<StageIcon>();
        MapPathUI[] ways = map.SceneObject.GetAllBelow<MapPathUI>();
        Assert.Equal([StageIcon.STAGE_STATUS.PERFECT, StageIcon.STAGE_STATUS.NEWSTAGE, StageIcon.STAGE_STATUS.LOCKED], icons.Take(3).Select(i => i.GetStatus()));
        Assert.Equal(0, ways[0].Part);
        Until(() => ways[0].Part == 1);
        Assert.Equal(0, ways[1].Part);

        // Whoever chooses a difficulty while the next area comes stays where he is.
        map.OnClickArea(1);
        Frames(5);
        map.OnClickDifficulty(2);
        CanvasGroup root = Part<CanvasGroup>(map, "m_stageIconRoot");
        Assert.Equal((1, 2, default, 1), (map.CurrentArea, map.CurrentDifficulty, root.Transform.LocalPosition, root.Alpha));
        map.OnClickDifficulty(1);

        int last = Data.STAGE_TABLE_DICT.Values.Where(s => s.n_TYPE == Row(First).n_TYPE).Max(s => s.n_MAIN);
        for (int area = 2; area <= last; area++)
        {
            map.OnClickArea(1);
            Until(() => map.CurrentArea == area);
        }

        map.OnClickArea(1);                                     // there is none behind the last one
        Frames(40);
        Assert.Equal((last, last), (map.CurrentArea, Save.LastSelectedStageID));
        map.OnClickCloseBtn();
        Gone(map);

        // Who looks for an item sees its area once.
        (Save.HowToGetStageID, Save.HowToGetStageDifficulty) = (1, 1);
        map = Open<StoryStageSelectUI>("UI_StoryStageSelect", ui => ui.Setup(true));
        Assert.Equal((1, last, 0), (map.CurrentArea, Save.LastSelectedStageID, Save.HowToGetStageID));
        map.OnClickCloseBtn();
        Gone(map);
        // An area that is no longer there leaves nobody before an empty map.
        Save.LastSelectedStageID = 99;
        Assert.Equal(1, Open<StoryStageSelectUI>("UI_StoryStageSelect", ui => ui.Setup(true)).CurrentArea);
    }

    [Fact]
    public void Whoever_has_cleared_an_area_goes_on_in_the_next_one()
    {
        Clear(Second, 131, 141, 151, 161);
        (Save.LastSelectedStageID, Save.LastSelectedStageDifficulty) = (1, 1);
        Win(161);
        StoryStageSelectUI map = Open<StoryStageSelectUI>("UI_StoryStageSelect", ui => ui.Setup(true));
        Assert.Equal((2, StageIcon.STAGE_STATUS.NEWSTAGE), (map.CurrentArea, map.SceneObject.GetAllBelow<StageIcon>()[0].GetStatus()));
        // The stars of the last area have earned something, and the ways to it say so.
        bool IsMarked(string name) => Part<Transform>(map, name).SceneObject.IsOn;
        Assert.Equal((true, true, false), (IsMarked("areasHint"), IsMarked("previousHint"), IsMarked("nextHint")));
        map.OnClickCloseBtn();
        Gone(map);

        // Whoever goes back to an area finds it again, also after each of its other stages.
        Save.LastSelectedStageID = 1;
        map = Open<StoryStageSelectUI>("UI_StoryStageSelect", ui => ui.Setup(true));
        Assert.Equal(1, map.CurrentArea);
        map.OnClickCloseBtn();
        Gone(map);
        // A task that any stage brings on leads to where the story goes on.
        map = Open<StoryStageSelectUI>("UI_StoryStageSelect", ui => ui.Setup(false));
        Assert.Equal(2, map.CurrentArea);
        map.OnClickCloseBtn();
        Gone(map);
        Win(141);
        map = Open<StoryStageSelectUI>("UI_StoryStageSelect", ui => ui.Setup(true));
        // Nothing is open there: arrows begin at the stage he comes from.
        Assert.Equal((1, map.SceneObject.GetAllBelow<StageIcon>()[3]), (map.CurrentArea, map.LedTo?.SceneObject.GetAbove<StageIcon>()));

        void Win(int stage)
        {
            StageHelper.Instance.nLastStageID = stage;
            StageRewardUI result = Open<StageRewardUI>("UI_STAGEREWARD", ui => ui.SetStageEndRes(new(), 80, 7));
            Until(() => { result.GoToHome(); return result.IsLock; });
            Gone(result);
        }
    }

    [Fact]
    public void Each_area_is_locked_in_the_list_until_its_first_stage_opens()
    {
        Clear(Second, 131, 141, 151, 161, 211, 221, 231, 241, 251, 261);
        StoryStageSelectUI map = Open<StoryStageSelectUI>("UI_StoryStageSelect", ui => ui.Setup(true));
        Assert.Equal([false, false, false, true], Locks(difficulty: 1));
        // The hard stages of an area open with its own last one.
        Assert.Equal([false, false, true, true], Locks(difficulty: 2));

        IEnumerable<bool> Locks(int difficulty)
        {
            map.OnClickDifficulty(difficulty);
            map.OnClickAreaSelectList();
            Frames(2);
            return [.. Enumerable.Range(0, 4).Select(row => map.SceneObject.GetAllBelow<AreaSelectUnit>()[row].SceneObject.GetAllBelow<Transform>(includeOff: true).Single(t => t.SceneObject.Name == "locked").SceneObject.IsOn)];
        }
    }

    [Fact]
    public void Stars_earn_a_present_once()
    {
        Clear(Second);
        int crystals = Player.GetFreeJewel();
        StoryStageSelectUI map = Open<StoryStageSelectUI>("UI_StoryStageSelect", ui => ui.Setup(true));
        Assert.Distinct(map.SceneObject.GetAllBelow<StarConditionComponentUnit>().Select(present => present.SceneObject.Rect!.AnchorMin.X));
        map.SceneObject.GetAllBelow<StarConditionComponentUnit>()[0].OnClickUnit();
        RewardPopupUI rewards = Shown<RewardPopupUI>("UI_RewardPopup");
        Assert.Equal(crystals + 30, Player.GetFreeJewel());
        Until(() => { rewards.OnClickScreen(); return rewards.IsLock; });
        Gone(rewards);
        // Now, like those that aren't reached, it only tells what is in it.
        map.SceneObject.GetAllBelow<StarConditionComponentUnit>()[0].OnClickUnit();
        Shown<StarConditionPopupUI>("UI_StarConditionPopup");
        Assert.Equal(crystals + 30, Player.GetFreeJewel());
    }

    [Fact]
    public void From_the_map_a_stage_is_swept_or_begun()
    {
        ChallengePopupUI stage = Open<ChallengePopupUI>("UI_ChallengePopup", ui => ui.Setup(Row(First)));
        Assert.Equal("STAGE_BRINGS", Part<Text>(stage, "textBrings").Key);
        int energy = Player.GetStamina(), coppers = Player.GetCoppers();
        stage.OnClickSweep(10);
        RewardPopupUI rewards = Shown<RewardPopupUI>("UI_RewardPopup");
        int runs = Math.Min(10, energy / Row(First).n_AP);
        Assert.Equal(coppers + runs * Row(First).n_GET_MONEY, Player.GetCoppers());
        Until(() => { rewards.OnClickScreen(); return rewards.IsLock; });
        Gone(rewards);
        stage.OnClickCloseBtn();
        Gone(stage);

        stage = Open<ChallengePopupUI>("UI_ChallengePopup", ui => ui.Setup(Row(Second)));
        Assert.Equal("STAGE_BRINGS_FIRST", Part<Text>(stage, "textBrings").Key);
        stage.OnClickSweep(1);                                  // never played
        stage.OnClickGoCheck();
        GoCheckUI check = Shown<GoCheckUI>("UI_GoCheck");
        energy = Player.GetStamina();
        int main = Me.MainWeaponID, sub = Me.SubWeaponID;
        check.OnExchangeWeapon();
        Until(() => Me.MainWeaponID == sub);
        Assert.Equal(main, Me.SubWeaponID);
        Keyboard.Feed("Enter", true);
        Frames(2);
        Keyboard.Feed("Enter", false);
        (Save.LastSelectedStageID, Save.LastSelectedStageDifficulty) = (3, 2);  // a task has led here
        check.OnGoBattle();                                     // a second press begins nothing
        Until(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_STAGE_TEST);
        Assert.Equal((energy - Row(Second).n_AP, Second, Row(Second).s_STAGE), (Player.GetStamina(), StageHelper.Instance.nLastStageID, StageRun.Current.StageKey));
        Assert.Equal((StageHelper.STAGE_END_GO.STORYSTAGESELECT, 1, 1), (StageHelper.Instance.nStageEndGoUI, Save.LastSelectedStageID, Save.LastSelectedStageDifficulty));
    }

    [Fact]
    public void A_rule_that_chooses_the_hero_leads_straight_into_its_stage()
    {
        Data.STAGE_RULE_TABLE_DICT[7] = new() { n_ID = 7, n_CHARACTER = 2, n_MAIN_WEAPON = 2, s_TIP = "STAGE_GO" };
        Row(First).n_STAGE_RULE = 7;
        Open<ChallengePopupUI>("UI_ChallengePopup", ui => ui.Setup(Row(First))).OnClickGoCheck();
        Shown<CommonUI>("UI_CommonMsg").OnClickYes();
        Until(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_STAGE_TEST);
        Assert.Equal((2, First), (StageHelper.Instance.GetStageCharacterStruct().StandbyChara, StageHelper.Instance.nLastStageID));
    }

    [Fact]
    public void An_event_has_its_hours_and_lets_the_tired_rest()
    {
        long now = VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        GoCheckUI check = Open<GoCheckUI>("UI_GoCheck", ui => ui.Setup(Row(First), StageMode.Normal));
        int energy = Player.GetStamina();
        check.SetOccasion(new(now - 100, now - 1, new HashSet<int>(), new HashSet<int>()));
        check.OnGoBattle();
        CommonUI over = Shown<CommonUI>("UI_CommonMsg");
        over.OnClickYes();
        Gone(over);
        check.SetOccasion(new(now - 100, now + 1000, new HashSet<int>(), new HashSet<int> { Me.SubWeaponID }));
        check.OnGoBattle();
        Until(() => UI.IsOpen(TipUI.Id));
        Until(() => !UI.IsOpen(TipUI.Id));
        Assert.Equal((energy, VarnoSceneManager.SCENE_NAME_HOMETOP), (Player.GetStamina(), VarnoSceneManager.Instance.NowScene));
        // On Three Fronts the second weapon needs no rest.
        Row(First).n_TYPE = (int)StageType.TWSuppress;
        check.OnGoBattle();
        Until(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_STAGE_TEST);
    }

    [Fact]
    public void Whoever_has_to_change_a_tired_line_up_is_led_through_it()
    {
        int hero = Data.CHARACTER_TABLE_DICT.Keys.First(id => !Net.dicCharacter.ContainsKey(id));
        int[] weapons = [.. Data.WEAPON_TABLE_DICT.Keys.Where(id => !Net.dicWeapon.ContainsKey(id)).Take(2)];
        Give(RewardType.Character, hero, 1);
        foreach (int weapon in weapons) Give(RewardType.Weapon, weapon, 1);
        GoCheckUI check = Open<GoCheckUI>("UI_GoCheck", ui => ui.Setup(Row(First), StageMode.Normal));
        check.SetOccasion(new(0, long.MaxValue, new HashSet<int> { Me.StandbyChara }, new HashSet<int> { Me.MainWeaponID, Me.SubWeaponID }));
        Assert.Equal(GoCheckUI.SelectMode.HERO, check.NowSelectMode);
        check.Take(hero);
        Until(() => check.NowSelectMode == GoCheckUI.SelectMode.MAIN);
        check.Take(weapons[0]);
        Until(() => check.NowSelectMode == GoCheckUI.SelectMode.SUB);
        check.Take(weapons[1]);
        Until(() => Me.SubWeaponID == weapons[1]);
        check.OnGoBattle();
        Until(() => VarnoSceneManager.Instance.NowScene == VarnoSceneManager.SCENE_NAME_STAGE_TEST);
    }

    /// <summary>With 35 of the festival's energy and 45 of the common one.</summary>
    [Theory]
    [InlineData(StageType.Event, 10, -1, 5, 3)]
    [InlineData(StageType.Event, 10, -1, 2, 2)]
    [InlineData(StageType.Activity, 10, 3, 5, 2)]
    [InlineData(StageType.Activity, 40, 3, 5, 1)]
    [InlineData(StageType.Activity, 0, 3, 5, 2)]
    [InlineData(StageType.Activity, 10, -1, 5, 0)]
    public void A_festivals_stage_is_swept_as_often_as_tickets_and_tries_allow(StageType type, int energy, int plays, int tickets, int most)
    {
        STAGE_TABLE stage = Row(First);
        (stage.n_TYPE, stage.n_AP, stage.n_PLAY_COUNT) = ((int)type, energy, plays);
        (Me.EventActionPoint, Me.ActionPoint) = (35, 45);
        Me.EventActionPointTimer = Me.ActionPointTimer = (int)VarnoGameManager.Instance.ServerUnixTimeNowUTC;
        Net.dicItem.Value(VarnoConst.ITEMID_SWEEP).netItemInfo = new() { ItemID = VarnoConst.ITEMID_SWEEP, Stack = tickets };
        SweepDialog dialog = Open<SweepDialog>("SweepDialog", ui => ui.Setup(stage, null));
        dialog.SceneObject.GetBelow<AmountChooser>()!.OnMost();
        Assert.Equal((most, tickets - most), (dialog.GetMaxSweepCount(), int.Parse(Part<Text>(dialog, "m_item1ValueAfter").Value)));
    }

    [Theory]
    [InlineData(0, 0, 0, 0)]
    [InlineData(0.5f, 100, 0, 0)]
    [InlineData(0.6f, 100, 20, 0)]
    [InlineData(1, 100, 50, 50)]
    public void A_way_fills_piece_by_piece(float part, float first, float second, float third) =>
        Assert.Equal([first, second, third], MapPathUI.Gone([new(0, 100), new(90, 50), new(180, 50)], part).Select(f => MathF.Round(f)));

    [Theory]
    [InlineData(10, 25, 10, 2)]
    [InlineData(10, 10, 10, 1)]
    [InlineData(10, 500, 10, 10)]
    [InlineData(1, 25, 10, 1)]
    [InlineData(10, 5, 0, 10)]
    public void Sweeps_go_as_far_as_the_energy(int wanted, int energy, int cost, int runs) => Assert.Equal(runs, ChallengePopupUI.SweepCount(wanted, energy, cost));

    [Fact]
    public void A_present_that_was_claimed_on_another_map_no_longer_waits()
    {
        MISSION_TABLE present = Data.MISSION_TABLE_DICT.Values.First(m => m.n_CONDITION == (int)MissionCondition.ScenarioStageStarReached && m is { n_CONDITION_X: 1, n_CONDITION_Z: 1 } && m.n_TYPE != (int)MissionType.Achievement);
        foreach (STAGE_TABLE stage in Data.STAGE_TABLE_DICT.Values.Where(s => s is { n_MAIN: 1, n_DIFFICULTY: 1 } && s.n_TYPE == (int)StageType.Scenario)) Net.dicStage[stage.n_ID] = new() { netStageInfo = new() { StageID = stage.n_ID, Star = 7, ClearCount = 1 } };
        StoryStageSelectUI map = Open<StoryStageSelectUI>(StageScreens.Story.Layout, ui =>
        {
            ui.TargetArea = 1;
            ui.Setup(false);
        });
        int waiting = Waiting();
        Assert.True(waiting > 0);
        VarnoUIBase page = Open<VarnoUIBase>("UI_MailSelect", ui => ui.Setup());
        Net.dicMission[present.n_ID] = new() { netMissionInfo = new() { MissionID = present.n_ID, Received = 1 } };
        page.OnClickCloseBtn();
        Gone(page);
        Assert.Equal(waiting - 1, Waiting());

        int Waiting() => map.SceneObject.GetAllBelow<Transform>().Count(t => t.SceneObject.Name == "imgReachTip");
    }

    [Fact]
    public void Whoever_is_chosen_for_a_stage_talks_alone()
    {
        const int Celadon = 2, Defeat = 5;                      // the longest line
        Give(RewardType.Character, Celadon);
        string voice = AudioLib.GetVoice(Data.CHARACTER_TABLE_DICT[1]), next = AudioLib.GetVoice(Data.CHARACTER_TABLE_DICT[Celadon]);
        foreach (string sheet in new[] { voice, next }) AudioManager.Instance.PreloadAtomSource(sheet, null);
        GoCheckUI check = Open<GoCheckUI>("UI_GoCheck", ui => ui.Setup(Row(First), StageMode.Normal));
        Until(() => AudioManager.Instance.IsAtomSourceExist(voice) && AudioManager.Instance.IsAtomSourceExist(next));
        Playback before = AudioManager.Instance.Play(voice, Defeat);
        PlaybackStatus? meanwhile = null;
        Sounds.Began = (sound, _) => { if (sound.Name == "cel_check") meanwhile = before.Status; };
        check.Take(Celadon);
        Until(() => meanwhile is not null);
        Assert.Equal(PlaybackStatus.Removed, meanwhile);
    }
}
