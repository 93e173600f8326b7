using Varno.Battle;

namespace Varno.Content.Tests;

/// <summary>What hums while it moves is heard for as long as that, also by whoever comes back to it.</summary>
public sealed class StageSoundTests : PracticeFixture
{
    private const int StopsByCall = 0x41, Heard = 0x200, RunsOn = 4;
    private readonly List<string> _heard = [];

    private static MapObjEvent Make(MapObjData data, MutliSubSave lists)
    {
        SceneObject made = AssetsBundleManager.Instance.GetAssetSync<SceneObject>("prefab/stage/stage_event", "stage_event")!.Copy();
        made.Transform.Position = new(0, Floor + 6, 0);
        MapObjEvent thing = made.Get<MapObjEvent>()!;
        (thing.sSyncID, data.bmgs, data.bUB2D) = ("900", JsonHelper.Serialize(lists), false);
        thing.LoadByString(StageText.SaveMarked(data));
        return thing;
    }

    [Fact]
    public void What_hums_is_heard_while_it_moves()
    {
        Begin();
        Practise(1, 0);
        Sounds.Began = (cue, _) => _heard.Add(cue.Name);
        MutliAni[] hums = [new(), new(), new() { aniName = "BattleSE,bt_tram01_lp" }, new() { aniName = "BattleSE,bt_tram01_stop" }];
        var lift = new MapObjData { mapEvent = (int)MapEventEnum.MOVETO, nSetID = 900, nType = StopsByCall | Heard | RunsOn, MoveToPos = new(4, 0, 0), fMoveTime = 9, bLoop = true };
        Check(lift, new() { listMutliAni = [.. hums] }, "bt_tram01", stops: true);
        // One that goes step by step is silent at each stop, also where it doesn't rest.
        var stepwise = new MapObjData { mapEvent = (int)MapEventEnum.MOVETO, nType = 1 | Heard, MoveToPos = new(1, 0, 0), fMoveTime = .2f, bLoop = true };
        MapObjEvent steps = Make(stepwise, new() { listMutliAni = [.. hums] });
        _heard.Clear();
        steps.OnEvent(null);
        Frames(30);
        Assert.Equal(["bt_tram01_lp", "bt_tram01_stop"], _heard);
        EngineObject.RemoveNow(steps.SceneObject);
        Check(new() { mapEvent = (int)MapEventEnum.RIDE_OBJ }, new() { listMutliMove = [new(), new()] }, "bt_tram01");
        Check(new() { mapEvent = (int)MapEventEnum.CALL_EVENT_ID, fMoveTime = 9 }, new(), "bt_fuse");
    }

    private void Check(MapObjData data, MutliSubSave lists, string cue, bool stops = false)
    {
        _heard.Clear();
        MapObjEvent there = Make(data, lists);
        there.OnEvent(null);
        Frames(30);
        Assert.Equal([cue + "_lp"], _heard);
        var state = new StateText();
        there.Pass(state);
        EngineObject.RemoveNow(there.SceneObject);
        _heard.Clear();
        MapObjEvent here = Make(data, lists);
        here.Pass(new(state.ToString()));
        Frames(30);
        Assert.Equal([cue + "_lp"], _heard);
        if (stops)
            for (int i = 0; i < 2; i++)
            {
                _heard.Clear();
                GenericEventManager.Instance.NotifyEvent(EventManager.ID.STAGE_EVENT_CALL, new StageEventCall { nID = 900 });
                Frames(10);
                Assert.Equal([cue + (i == 0 ? "_stop" : "_lp")], _heard);
            }
        EngineObject.RemoveNow(here.SceneObject);
    }
}
