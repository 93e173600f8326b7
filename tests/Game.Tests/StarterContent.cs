namespace Varno.Game.Tests;

/// <summary>Reads the tables that the game begins with, as they were built.</summary>
public abstract class StarterContent
{
    protected StarterContent()
    {
        Statics.Reset();
        VarnoDataManager.Reader = VarnoConst.Reader = BuiltAssets.Tables();
        VarnoConst.ConstInit();
    }
}
