namespace Varno.Battle;

/// <summary>A fighter whose next act one player decides and tells the others.</summary>
public abstract class StageNetSyncObj : StageObjBase
{
    /// <summary>What a decision says beside its number: places in thousandths, and values whose meaning is the fighter's.</summary>
    public class NetSyncData
    {
        public int TargetPosX, TargetPosY, TargetPosZ, SelfPosX, SelfPosY, SelfPosZ;
        /// <summary>To which side it looks: 1 is right, -1 is left, and 0 says nothing of it.</summary>
        public int nSide;
        public int nParam0;
        /// <summary>From here on whoever it calls is numbered.</summary>
        public int nCalled;
        public string? sParam0;
        /// <summary>Whom it means. Elsewhere somebody else may stand nearer to that place.</summary>
        public string? sTarget;

        public void Clear()
        {
            TargetPosX = TargetPosY = TargetPosZ = SelfPosX = SelfPosY = SelfPosZ = 0;
            nSide = nParam0 = nCalled = 0;
            sParam0 = sTarget = "";
        }
    }

    /// <summary>A decision is on its way; until it comes back nothing new is decided.</summary>
    public bool bWaitNetStatus;

    private readonly SRandom _rolls = new(0);
    private Fight? _rollsIn;
    private string _rollsFor = "";

    /// <summary>Rolls that all players make alike without a word: they follow from the battle's seed and the fighter's id alone.</summary>
    public SRandom OwnRandom
    {
        get
        {
            if (ReferenceEquals(_rollsIn, Fight.Now) && _rollsFor == sNetSerialID) return _rolls;
            (_rollsIn, _rollsFor) = (Fight.Now, sNetSerialID);
            _rolls.Seed(Fight.Now.Seed ^ Fight.SeedOf(sNetSerialID));
            return _rolls;
        }
    }
}
