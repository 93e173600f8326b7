using static Varno.Game.GameLogicUpdateManager;

namespace Varno.Battle;

/// <summary>A foe's attacks: its row's skills, one slot each, and the boxes that hurt whoever touches them.</summary>
internal sealed class FoeWeapons(EnemyControllerBase foe)
{
    private const int Helper = 3, Off = -1;

    /// <summary>What hurts whoever touches it, with the slot and the mask by which it does.</summary>
    private readonly Dictionary<CollideBullet, (int Slot, int Mask)> _boxes = [];
    /// <summary>Its shots that wait somewhere, with their slots.</summary>
    private readonly List<(LocateBullet Shot, int Slot)> _waiting = [];
    private readonly Func<bool> _waits = () => foe.TakesForm;
    /// <summary>The log knows that its row lacks a slot.</summary>
    private bool _isReported;

    public static WeaponStruct[] Of(SKILL_TABLE[] skills) => Array.ConvertAll(skills, static row => new WeaponStruct { BulletData = row, FastBulletDatas = [row], MagazineRemain = row.n_MAGAZINE });

    public void PassTime()
    {
        foreach (WeaponStruct slot in foe.EnemyWeapons) slot.LastUseTimer += m_fFrameLenMS;
    }

    /// <summary>
    /// Loads a box with a slot's row and switches it on. It goes off with its foe, or after the time that it is given from now on.
    /// One can dash through a Warden, through those who help him, and through all that they strike with.
    /// </summary>
    public void Arm(CollideBullet box, int slot, int mask)
    {
        if (Find(slot) is not { } weapon) return;
        box.BackToPool();
        box.SetDuration(CollideBullet.Forever);
        box.UpdateBulletData(weapon.BulletData!, "", 0, 0, (int)foe.direction);
        box.SetBulletAtk(null, foe.selfBuffManager.sBuffStatus, foe.EnemyData);
        box.Waits ??= _waits;
        (box.isForceSE, box.SparesDashing) = (true, foe.IsWarden || foe.EnemyData is { n_TYPE: Helper });
        box.Active(mask);
        _boxes[box] = (slot, mask);
    }

    public BulletBase? Shoot(int slot, Vector3 from, Vector3 way)
    {
        if (Find(slot) is not { } weapon) return null;
        weapon.LastUseTimer.TimerStart();
        SKILL_TABLE row = weapon.BulletData!;
        if (BulletBase.Take(row) is not { } shot)
        {
            Log.Error($"{foe.EnemyID} {foe.GetSOBName()} shoots with slot {slot}, but row {row.n_ID} has no shot");
            return null;
        }
        shot.UpdateBulletData(row);
        shot.SetBulletAtk(null, foe.selfBuffManager.sBuffStatus, foe.EnemyData);
        shot.BulletLevel = 1;
        shot.Active(from, Vector3.Normalize(way), EnemyControllerBase.targetMask);
        if (shot is LocateBullet waits)
        {
            _waiting.RemoveAll(one => one.Shot == waits || !IsOwn(one.Shot));
            _waiting.Add((waits, slot));
            foe.Follow(waits);
        }
        return shot;
    }

    /// <summary>A slot of its row. One that the row lacks hits nobody, and the log tells of it once.</summary>
    private WeaponStruct? Find(int slot)
    {
        if ((uint)slot < (uint)foe.EnemyWeapons.Length) return foe.EnemyWeapons[slot];
        if (!_isReported) Log.Error($"{foe.EnemyID} {foe.GetSOBName()} strikes with slot {slot}, but its row has {foe.EnemyWeapons.Length}, counted from 0");
        _isReported = true;
        return null;
    }

    /// <summary>It hasn't ended, and comes from nobody else: shots are used again.</summary>
    private bool IsOwn(LocateBullet shot) => !shot.bIsEnd && shot.refPBMShooter == foe.selfBuffManager;

    public LocateBullet[] Waiting => [.. _waiting.Select(static one => one.Shot).Where(IsOwn)];

    /// <summary>Passes its shots that wait somewhere. All others are gone before anybody hears of them.</summary>
    public void PassWaiting(StateText state)
    {
        _waiting.RemoveAll(one => !IsOwn(one.Shot));
        (LocateBullet Shot, int Slot)[] here = [.. _waiting];
        int count = state.Count(here.Length);
        if (state.IsTold)
            foreach ((LocateBullet old, _) in here)
            {
                old.BackCallback = null;
                old.BackToPool();
            }
        for (int i = 0; i < count; i++)
        {
            (LocateBullet? shot, int slot) = state.IsTold ? default : here[i];
            (slot, Vector3 at, Vector3 way) = (state.Pass(slot), state.Pass(shot?.Transform.Position ?? default), state.Pass(shot?.Direction ?? default));
            (shot ?? Shoot(slot, at, way) as LocateBullet ?? throw new FormatException($"nothing of slot {slot} waits anywhere")).Pass(state);
        }
    }

    /// <summary>Passes how much is loaded, and how long ago each was used.</summary>
    public void Pass(StateText state) => state.Pass(foe.EnemyWeapons, weapon =>
    {
        (float loaded, bool isUsed, float since) = (state.Pass(weapon.MagazineRemain), state.Pass(weapon.LastUseTimer.IsStarted()), state.Pass(weapon.LastUseTimer.GetTime()));
        if (!state.IsTold) return;
        weapon.MagazineRemain = loaded;
        if (isUsed) weapon.LastUseTimer.TimerStart();
        else weapon.LastUseTimer.TimerStop();
        weapon.LastUseTimer.SetTime(since);
    });

    /// <summary>For heroes, for foes, and for both.</summary>
    private static int[] Sides => [EnemyControllerBase.targetMask, EnemyControllerBase.friendMask, EnemyControllerBase.targetMask | EnemyControllerBase.friendMask];

    /// <summary>Passes which of its boxes are in play.</summary>
    public void PassBoxes(StateText state) => state.Pass([.. foe.SceneObject.GetAllBelow<CollideBullet>(includeOff: true).Where(static box => !box.IsPooled)], box =>
    {
        (int slot, int mask) = box.IsActivate && _boxes.TryGetValue(box, out (int, int) armed) ? armed : (Off, 0);
        (slot, int side, int left) = (state.Pass(slot), state.Pass(Array.IndexOf(Sides, mask)), state.Pass((int)box.Left));
        if (!state.IsTold) return;
        if (slot == Off) box.BackToPool();
        else
        {
            Arm(box, slot, Sides[Math.Max(0, side)]);
            box.SetDuration(left);
        }
    });

    public void End()
    {
        foreach (CollideBullet box in _boxes.Keys) box.BackToPool();
        _boxes.Clear();
        _waiting.Clear();
    }
}
