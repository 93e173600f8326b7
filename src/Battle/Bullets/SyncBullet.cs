namespace Varno.Battle;

/// <summary>Lets a shot tell its copies in the others' games what it does.</summary>
public sealed class SyncBullet : Component
{
    public string sNetSerialID = "";

    protected override void OnEnabled() => StageUpdate.RegisterSyncBullet(this);
    protected override void OnDisabled() => StageUpdate.UnRegisterSyncBullet(this);

    public void SyncStatus(int key, string text) => SceneObject.Get<BulletBase>()?.SyncBulletStatus(text);
    public void SendSyncEvent(int key, string text) => StageUpdate.SendShotAction(sNetSerialID, key, text);
}
