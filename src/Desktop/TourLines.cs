using System.Globalization;
using Varno.Battle;
using Varno.Game;
using Varno.Game.Stages;
using Varno.Shared;

namespace Varno.Desktop;

/// <summary>Lines of tours that need the game: they go where no way leads yet, or only a long one.</summary>
internal static class TourLines
{
    /// <summary>Called every frame until it answers true; null for a line that it doesn't know.</summary>
    public static bool? Play(TextLine line)
    {
        switch (line[0])
        {
            case "open":
                UI.Open(new ScreenId<VarnoUIBase>(line[1]), screen => ScreenSetup.Call(screen, line.Words[2..]));
                return true;
            case "enter": return Enter(line[1]);
            case "stage": return Play(VarnoDataManager.Instance.STAGE_TABLE_DICT[int.Parse(line[1], CultureInfo.InvariantCulture)]);
            case "hero":
                PlayerNetManager.Instance.playerInfo.netPlayerInfo!.StandbyChara = int.Parse(line[1], CultureInfo.InvariantCulture);
                return true;
            default: return null;
        }
    }

    /// <summary>Begins a stage as if its entry had just been allowed.</summary>
    private static bool Play(STAGE_TABLE row)
    {
        StageHelper.Instance.nLastStageID = row.n_ID;
        StageUpdate.bIsHost = true;
        StageUpdate.SetStageName(row.s_STAGE, row.n_DIFFICULTY, false, false, false);
        return Enter(VarnoSceneManager.SCENE_NAME_STAGE_TEST);
    }

    /// <summary>Changes the scene as the game does, once no other change is under way.</summary>
    public static bool Enter(string scene)
    {
        VarnoSceneManager scenes = VarnoSceneManager.Instance;
        if (scenes.IsLoading || UIManager.Instance.IsLoading) return false;
        UIManager.Instance.CloseAllUI();
        scenes.ChangeScene(scene, scene == VarnoSceneManager.SCENE_NAME_WORLD_VIEW ? VarnoSceneManager.LoadingType.WHITE : VarnoSceneManager.LoadingType.DEFAULT);
        return true;
    }
}
