namespace Varno.Battle.Tests;

/// <summary>What every fight needs: empty tables to fill, a player called "me", and the battle's ticks, which come about every third frame.</summary>
public abstract class FightFixture : EngineFixture
{
    protected const int Skill = 10001;

    protected FightFixture() => Prepare();

    /// <summary>Again after each restart.</summary>
    protected virtual void Prepare()
    {
        VarnoDataManager.Reader = new();
        GameServerService.Instance.PlayerIdentify = "me";
        GameLogicUpdateManager.Instance.Init();
    }

    /// <summary>A skill that shoots, unless told otherwise.</summary>
    protected static SKILL_TABLE Row(int id, Action<SKILL_TABLE>? change = null)
    {
        var row = new SKILL_TABLE
        {
            n_ID = id, s_MODEL = "shot", n_FIRE_SPEED = 200, n_MAGAZINE = 5, n_RELOAD = 1000, n_USE_COST = 1, f_DISTANCE = 8, n_USE_DEFAULT_WEAPON = -1,
        };
        change?.Invoke(row);
        return Data.SKILL_TABLE_DICT[id] = row;
    }

    protected static SceneObject Block(float x, float y, float width, float height, string layer = "Block")
    {
        var block = new SceneObject("block") { Layer = Layers.Number(layer) };
        block.Transform.Position = new(x, y, 0);
        block.Add<BoxCollider2D>().Size = new(width, height);
        return block;
    }

    /// <summary>Runs frames until so many ticks have passed.</summary>
    protected static void Ticks(int count = 1)
    {
        int end = GameLogicUpdateManager.GameFrame + count;
        while (GameLogicUpdateManager.GameFrame < end) Frames();
    }
}
