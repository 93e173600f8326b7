using Varno.Game.Mosaic;
using Varno.Screens.Mosaic;

namespace Varno.Screens.Tests;

public class MosaicTests : ScreenFixture
{
    private static DeepRecordHelper Mosaic => DeepRecordHelper.Instance;

    /// <summary>A tile so many steps from the crew.</summary>
    private static HexCell Tile(DeepRecordMainUI floor, int steps, bool isFinished = false) => floor.SceneObject.GetAllBelow<HexCell>().First(c =>
        c.IsFinished == isFinished && c.Row is not null && Mosaics.Distance(new() { X = c.Place.X, Y = c.Place.Y }, HexGrid.Standing) == steps);

    [Fact]
    public void A_crew_sets_out_and_a_way_is_gone_only_when_it_can_be_paid()
    {
        Mosaic.RetrieveRecordGridInfoReq(false);
        DeepRecordTeamSetUI crew = Shown<DeepRecordTeamSetUI>("UI_DeepRecordTeamSet");
        Button start = Part<Button>(crew, "StartBtn");
        Assert.False(start.Interactable);
        crew.OnClickAuto();
        Assert.True(start.Interactable);
        crew.Toggle(crew.SetHeroes[0], isWeapon: false);
        Assert.Equal(start.Interactable, crew.SetHeroes.Count > 0);
        crew.OnClickAuto();
        crew.OnClickBtnStart();
        Shown<CommonUI>("UI_CommonMsg").OnClickYes();
        DeepRecordMainUI floor = Shown<DeepRecordMainUI>("UI_DeepRecordMain");

        // Arrows lead over the floor, and on to what is out of sight. None of them makes it larger or smaller.
        FloorFrame frame = floor.SceneObject.GetBelow<FloorFrame>()!;
        HexCell near = Tile(floor, 1);
        float Across() => UiInput.BoxOf(near.SceneObject.GetBelow<Button>()!).Size.X;
        Frames(60);
        foreach ((float larger, string way, int row) in new[] { (0f, "Up", 7), (4, "Down", 1) })
        {
            if (larger > 0) frame.OnWheel(larger);
            float before = Across();
            foreach (string key in Enumerable.Repeat("Left", 3).Concat(Enumerable.Repeat(way, 6)))
            {
                Keyboard.Feed(key, true);
                Frames(2);
                Keyboard.Feed(key, false);
                Frames(2);
            }
            Assert.Equal(before, Across(), 0.01f);
            Assert.Equal(row, Math.Abs((floor.LedTo?.SceneObject.GetAbove<HexCell>())!.Place.Y - HexGrid.Standing.Y) + 1);
        }
        frame.OnWheel(-9);

        // Whoever wants to be asked touches a tile twice; one that is far away does nothing.
        Save.LastRecordMoveChk = true;
        Part<Toggle>(floor, "toggleAsk").SetQuietly(true);
        int steps = Mosaic.PlayerInfo!.ActionPoint;
        Tile(floor, 2).OnClickCell();
        Tile(floor, 2).OnClickCell();
        near.OnClickCell();
        Assert.Equal(steps, Mosaic.PlayerInfo.ActionPoint);
        near.OnClickCell();
        Until(() => Mosaic.PlayerInfo.ActionPoint < steps);

        // A way that costs more steps than are left isn't sent; going back to the start forgets it.
        ChallengeResult result = floor.SceneObject.GetBelow<ChallengeResult>()!;
        Skip();
        while (!near.IsFinished)                                        // luck has a say in it
        {
            near.OnClickCell();
            near.OnClickCell();
            Skip();
        }
        // Steps over finished tiles are no part of a plan.
        Tile(floor, 1, isFinished: true).OnClickCell();
        Part<Toggle>(floor, "togglePlan").IsOn = true;
        Until(() => Mosaic.ListMovePoint.Count == 0);
        Assert.False(Part<Button>(floor, "GoBtn").Interactable);
        (Mosaic.PlayerInfo.ActionPoint, Mosaic.PlayerInfo.RandomEventList) = (0, []);
        Tile(floor, 1).OnClickCell();
        Assert.Single(Mosaic.ListMovePoint);
        floor.OnClickGo();
        Shown<VarnoUIBase>("UI_Tip").OnClickCloseBtn();
        Assert.Single(Mosaic.ListMovePoint);
        floor.SceneObject.GetAllBelow<HexCell>().First(c => (c.Place.X, c.Place.Y) == (Mosaic.PlayerInfo.CurrentPositionInfo.X, Mosaic.PlayerInfo.CurrentPositionInfo.Y)).OnClickCell();
        Assert.Empty(Mosaic.ListMovePoint);

        // Where a surprise carries the crew, nobody asks for steps.
        Mosaic.PlayerInfo.RandomEventList = [new() { ID = Data.RANDOMLATTICE_TABLE_DICT.Values.First(s => s.n_TYPE == 1).n_ID, Count = 1 }];
        int moves = Mosaic.PlayerMoveCount;
        Tile(floor, 1).OnClickCell();
        floor.OnClickGo();
        Until(() => Mosaic.PlayerMoveCount > moves);

        // The floor is swept while the crew is on show, and before a plan is done: only the choice of the next one is there.
        Until(() => UIManager.Instance.LastUI is DeepRecordLogUI { IsLock: false });
        UIManager.Instance.LastUI!.OnClickCloseBtn();
        Part<Toggle>(floor, "togglePlan").IsOn = true;
        Tile(floor, 1).OnClickCell();
        Mosaic.OpenDeepRecordTeamSetUI();
        crew = Shown<DeepRecordTeamSetUI>("UI_DeepRecordTeamSet");
        Assert.False(Part<Button>(crew, "StartBtn").SceneObject.IsOn);
        WallClock.Set(WallClock.UtcNow.AddDays(7));
        floor.RefreshUI();
        Gone(crew);
        Gone(floor);
        Assert.True(Part<Button>(Shown<DeepRecordTeamSetUI>("UI_DeepRecordTeamSet"), "StartBtn").SceneObject.IsOn);

        void Skip()
        {
            Until(() => result.SceneObject.IsOnInHierarchy);
            result.OnClickSkip();
            Until(() => !result.SceneObject.IsOnInHierarchy);
        }
    }
}
