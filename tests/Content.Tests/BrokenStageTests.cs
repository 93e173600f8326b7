using Varno.Game.Stages;

namespace Varno.Content.Tests;

/// <summary>A stage whose file this installation doesn't have.</summary>
public sealed class BrokenStageTests : ServedGame
{
    [Fact]
    public void A_stage_without_its_file_says_so_and_leads_home()
    {
        Start();
        Login();
        StageDoor.Enter(Data.STAGE_TABLE_DICT[111], "stage01_9999_e1");
        Until(() => UI.Find(CommonUI.Urgent) is { IsLock: false }, 90);
        UI.Find(CommonUI.Urgent)!.OnClickYes();
        Until(() => VarnoSceneManager.Instance is { NowScene: VarnoSceneManager.SCENE_NAME_HOMETOP, IsLoading: false }, 60);
    }
}
