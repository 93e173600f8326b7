using Varno.Battle;
using Varno.Game.Stages;
using Varno.Screens.Home;

namespace Varno.Bench;

/// <summary>From "Set out" until the hero can walk, for a new player and again. The floor is the way home, to a scene that is known already. Frames follow each other at once, so fades take next to no time.</summary>
internal sealed class IntoStage : Benchmark
{
    private const int First = 111, Times = 5;

    public override void Run()
    {
        foreach (string content in (string[])["Varno.Content.Heroes", "Varno.Content.Mobs"]) System.Reflection.Assembly.Load(content);     // templates name their classes
        using var game = new PlayedGame();
        PlayedGame.GoHome();
        double first = Time(Enter);
        double[] again = new double[Times], home = new double[Times];
        for (int i = 0; i < Times; i++) (home[i], again[i]) = (Time(GoHome), Time(Enter));
        Print("into a stage for the first time", first, Median(home), 1000);
        Print("the same again", Median(again), Median(home), 1000);
    }

    public static void Enter()
    {
        STAGE_TABLE stage = Data.STAGE_TABLE_DICT[First];
        StageHelper.Instance.nLastStageID = First;
        PlayerNetManager.Instance.StageStartReq(First, stage.s_STAGE, StageHelper.Instance.GetStageCrc(First), key => StageDoor.Enter(stage, key));
        PlayedGame.Until(() => StageUpdate.GetMainPlayerVC() is { LockInput: false });
    }

    private static void GoHome()
    {
        VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_HOMETOP, VarnoSceneManager.LoadingType.DEFAULT);
        PlayedGame.Until(() => UI.Find(HometopUI.Id) is { IsLock: false });
    }
}
