namespace Varno.Battle;

/// <summary>A shot that all players must see alike.</summary>
public partial class SyncBullet : Component
{
    public string sNetSerialID = "";
    public void SyncStatus(int key, string text) => Later.Call();
}
