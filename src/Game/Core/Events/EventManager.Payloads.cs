using Varno.Game.Stages;

namespace Varno.Game;

/// <summary>What events carry when one value is not enough.</summary>
public static partial class EventManager
{
    /// <summary>Mode 0 registers a stage secret that the player found.</summary>
    public class RegisterStageParam
    {
        public int nMode;
        public int nStageSecret;
    }

    /// <summary>The rectangle that the camera is locked to, and how it gets there. Null means "as before".</summary>
    public class LockRangeParam
    {
        public int nMode;
        public float fMinX, fMaxX, fMinY, fMaxY;
        public int? nNoBack;
        public float? fSpeed;
        public bool? bSetFocus;
        public Vector3? vDir;
        public float? fOY;
        /// <summary>Time passes slowly meanwhile.</summary>
        public bool bSlowWhenMove;
    }

    /// <summary>A skill that something other than a fighter casts; it hits players unless told otherwise.</summary>
    public class StageSkillAtkTargetParam
    {
        public Transform? tTrans;
        public int nSkillID;
        public bool bAtkNoCast;
        public Vector3 tPos, tDir;
        public bool bBuff;
        public int tLM = BulletScriptableObject.Instance.BulletLayerMaskPlayer;
    }

    /// <summary>Moves the battle camera to something worth seeing.</summary>
    public class StageCameraFocus
    {
        public bool bLock, bRightNow, bUnRange;
        public int nMode;
        public Vector3 roominpos;
        public float fRoomInTime, fRoomOutTime, fRoomInFov;
        public bool bDontPlayMotion;
        public bool bCallStageEnd = true;
    }

    /// <summary>The kind of notice that the battle screen shows next.</summary>
    public class BattleInfoUpdate
    {
        public int nType;
    }
}
