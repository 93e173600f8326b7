/*
 * Checks the text forms in which stages and their objects are saved. A stage is JSON, and each
 * object in it carries its settings as text in its property, which may itself hold further
 * objects. StageText.Save and SaveMarked produce such texts with semicolons for commas, OfProperty
 * splits type from settings, and Load restores the object. Enemies and start points use plain
 * separated lists instead.
 */
namespace Varno.Shared.Tests;

public class StageTextTests
{
    /// <summary>
    /// The children differ only in their property, which carries the next level of nesting.
    /// </summary>
    private static StageObjData Child(string property) => new() { name = "child", path = "prefab/stage/ground.prefab", bunldepath = "prefab/stage/ground", property = property };

    [Fact]
    public void A_stage_file_reads_back_from_both_forms()
    {
        var data = new StageData
        {
            fStageClipWidth = 25,
            Datas = [new() { fClipMinx = -0.5f, fClipMaxx = 16, Datas = [new() { name = "a", position = new(12.5f, 3, 0.12345f), rotate = new(0, 0, 0.70711f, 0.70711f), property = "1,START_OBJ" }] }],
        };
        string json = data.ToJson();
        // Whole numbers are written bare, fractions as quoted text with at most three decimals:
        // 0.12345 becomes "0.123".
        Assert.Contains("\"position\":{\"x\":\"12.5\",\"y\":3,\"z\":\"0.123\"}", json);
        // ToJson and ConvertJSON write different forms, and the one loader must take both. The
        // texts are compared after a second ToJson, since the first has already rounded the
        // values.
        foreach (StageData back in new[] { StageData.LoadByJSONStr(json), StageData.LoadByJSONStr(data.ConvertJSON()) })
        {
            Assert.Equal(json, back.ToJson());
            Assert.Equal((-0.5f, new Vector3(12.5f, 3, 0.123f)), (back.Datas[0].fClipMinx, back.Datas[0].Datas[0].position));
        }
        // Others write every number as one, leave out what is nothing, and add what we don't know.
        StageData other = StageData.LoadByJSONStr("""{"Datas":[{"fClipMinx":1.5,"Datas":[{"position":{"z":2,"x":0.5,"magnitude":9}}]}],"more":[1]}""");
        Assert.Equal(new Vector3(0.5f, 0, 2), other.Datas[0].Datas[0].position);
        // A stage without objects has an empty list, not null, so callers can loop over it.
        Assert.Empty(StageData.LoadByJSONStr("{}").Datas);
    }

    [Fact]
    public void Objects_inside_objects_keep_their_own_commas()
    {
        // The innermost record holds a list of numbers: after its commas have become semicolons, digits follow them.
        var wave = new GroupSpawnSL { SpawnPoints = [new(1, 2, 0)], SpawnGroups = [new() { mEnemySpawnDatas = [new() { nID = 1011, lsDlItm = [1, 2, 1, 10] }] }], nUnlockRangeID = 7, bShowEnemyHint = true };
        // The spawn group becomes text inside the child of the collision object, which in turn
        // becomes text inside the child of outer. param_save has a comma of its own, which must
        // come back as a comma.
        var inner = new MapCollisionSL { param_save = "2,0", Datas = [Child(StageText.Property(StageObjType.ENEMYEP_OBJ, StageText.Save(wave)))] };
        var lists = new MutliSubSave { listMutliMove = [new() { tMovePos = new(1, 2, 3), nIntParam1 = 5 }] };
        var outer = new MapObjData { mapEvent = 1, MoveToPos = new(4.25f, 0, 0), bmgs = JsonHelper.Serialize(lists), Datas = [Child(StageText.Property(StageObjType.STAGECOLLISION_OBJ, StageText.SaveMarked(inner, 2)))] };
        string text = StageText.SaveMarked(outer);
        // Not one comma may be left, even from three levels down; the steps below check that each
        // Load restores those of its own level.
        Assert.DoesNotContain(',', text);

        MapObjData outerBack = StageText.Load<MapObjData>(text);
        // The moves were stored as JSON in bmgs, and Lists reads them from there.
        Assert.Equal((new Vector3(4.25f, 0, 0), new Vector3(1, 2, 3)), (outerBack.MoveToPos, outerBack.Lists().listMutliMove[0].tMovePos));
        (StageObjType type, string save) = StageText.OfProperty(outerBack.Datas[0].property);
        Assert.Equal(StageObjType.STAGECOLLISION_OBJ, type);
        MapCollisionSL innerBack = StageText.Load<MapCollisionSL>(save);
        Assert.Equal("2,0", innerBack.param_save);
        GroupSpawnSL waveBack = StageText.Load<GroupSpawnSL>(StageText.OfProperty(innerBack.Datas[0].property).Save);
        // This is the hard case: semicolons between digits, two levels deep, have to turn back
        // into list commas.
        Assert.Equal([1, 2, 1, 10], waveBack.SpawnGroups[0].mEnemySpawnDatas[0].lsDlItm);
        // bUseBoxCollider2D was not set above, so true is its default.
        Assert.Equal((7, true, true), (waveBack.nUnlockRangeID, waveBack.bShowEnemyHint, waveBack.bUseBoxCollider2D));
    }

    [Fact]
    public void Lists_of_settings_read_back_and_may_be_short()
    {
        var foe = new StageEnemySL { fTimeReBorn = 4.5f, Who = { nID = 1031, bBack = true, nStickWall = 32, lsPatrolPath = [new(1, 2, 0), new(-3.5f, 2, 0)], nStageCustomParams = [7, 8, 9] } };
        string text = foe.Save();
        // Fields are separated by colons, true is written as 1 and the time has four decimals.
        Assert.StartsWith("ENEMY_OBJ1031:1:0:4.5000:0:0:32:", text);
        StageEnemySL back = StageEnemySL.Load(text);
        Assert.Equal(text, back.Save());
        // Equal texts would not show a path lost in the first saving, so the points are compared
        // with the source.
        Assert.Equal(foe.Who.lsPatrolPath, back.Who.lsPatrolPath);
        // A text may stop early; what is missing keeps its default, here 1 second and 999.
        Assert.Equal((1f, 999), (StageEnemySL.Load("ENEMY_OBJ5:1").fTimeReBorn, StageEnemySL.Load("ENEMY_OBJ5").Who.nSummonEventId));

        // Start points use semicolons and write true and false as 1 and 0.
        Assert.Equal("START_OBJ3;1;0;1;1;0;0", new StageStartSL { StartID = 3, bLookDir = true }.Save());
        StageStartSL second = StageStartSL.Load(new StageStartSL { StartID = 1, nOpeningTalkID = 511, bOnlyGenerateOne = true }.Save());
        Assert.Equal((1, 511, true), (second.StartID, second.nOpeningTalkID, second.bOnlyGenerateOne));
        // Loads without the type name in front. Only the number is given, so both effects stay on
        // and bLookDir stays off.
        StageStartSL bare = StageStartSL.Load("12");
        Assert.Equal((12, true, true, false), (bare.StartID, bare.bShowStartEffect, bare.bShowReadyGo, bare.bLookDir));
    }

    [Fact]
    public void Settings_within_a_text_keep_their_defaults()
    {
        LockRangeSL range = StageText.Load<LockRangeSL>("LOCK_RANGE_OBJ{\"fMin\":3;\"sMsg\":\"1;0.500\"}");
        // fMin comes from the JSON, fOY from the second entry of sMsg, and fSpeed from its
        // default.
        Assert.Equal((3f, 10f, true, 0.5f, true), (range.fMin, range.fSpeed, range.bLockNet, range.fOY, range.bUseBoxCollider2D));
        // The two given entries are filled up to eight with defaults, and the semicolon has become
        // a comma.
        Assert.Equal("1,0.500,1,0,0,0,0,0", range.sMsg);
        StageRebounSL reborn = StageText.Load<StageRebounSL>(StageText.Save(new StageRebounSL { nBitParam = 2, fRebornWaitTime = 0.5f }));
        Assert.Equal((2, 0.5f), (reborn.nBitParam, reborn.fRebornWaitTime));
        // A digit may stand between the type name and the brace, and empty settings leave the
        // defaults in place.
        Assert.Equal((11, 1f), (StageText.Load<StageBlockWallData>("BLOCKWALL_OBJ1{}").nLayer, StageText.Load<StageBlockWallData>("BLOCKWALL_OBJ1{}").B2DW));
    }
}
