namespace Varno.Shared;

/// <summary>The common CRC-32 checksum.</summary>
public static class Crc32
{
    // Eight tables: eight bytes go in at once.
    private static readonly uint[][] Tables = Make();

    /// <summary>The checksum of all bytes; 0 for none.</summary>
    public static uint Compute(ReadOnlySpan<byte> bytes)
    {
        uint crc = uint.MaxValue;
        uint[][] t = Tables;
        while (bytes.Length >= 8)
        {
            uint a = crc ^ BitConverter.ToUInt32(bytes), b = BitConverter.ToUInt32(bytes[4..]);
            crc = t[7][a & 255] ^ t[6][a >> 8 & 255] ^ t[5][a >> 16 & 255] ^ t[4][a >> 24] ^ t[3][b & 255] ^ t[2][b >> 8 & 255] ^ t[1][b >> 16 & 255] ^ t[0][b >> 24];
            bytes = bytes[8..];
        }
        foreach (byte b in bytes) crc = crc >> 8 ^ t[0][(crc ^ b) & 255];
        return ~crc;
    }

    private static uint[][] Make()
    {
        var tables = new uint[8][];
        for (int k = 0; k < 8; k++) tables[k] = new uint[256];
        for (uint n = 0; n < 256; n++)
        {
            uint crc = n;
            for (int bit = 0; bit < 8; bit++) crc = (crc & 1) == 0 ? crc >> 1 : crc >> 1 ^ 0xEDB88320;
            tables[0][n] = crc;
        }
        for (int k = 1; k < 8; k++)
            for (int n = 0; n < 256; n++) tables[k][n] = tables[k - 1][n] >> 8 ^ tables[0][tables[k - 1][n] & 255];
        return tables;
    }
}
