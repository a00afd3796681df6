package eu.zefo.ticket

import android.net.Uri
import android.util.Base64
import java.io.File
import java.io.FileNotFoundException
import java.io.IOException
import java.security.MessageDigest
import org.json.JSONObject

/** A kept photo: where it lies, the name that its content gives it, and what is printed on it. */
internal data class Scan(val photo: File, val fingerprint: String, val text: String) {
  fun toJson(): String = JSONObject()
    .put("uri", Uri.fromFile(photo).toString())
    .put("fingerprint", fingerprint)
    .put("text", text)
    .toString()
}

/** The photos of each scope, in a folder of its own, with a note of the last one. */
internal class KeptPhotos(private val root: File) {
  /** Puts a photo in its scope as the last one, not read yet. */
  @Synchronized
  fun keep(scope: String, jpeg: ByteArray): Scan {
    val fingerprint = digest(jpeg)
    val photo = photoOf(scope, fingerprint)
    writeWhole(photo, jpeg)
    val scan = note(scope, Scan(photo, fingerprint, ""))
    dropOld()
    return scan
  }

  /** Makes a scan the last one of its scope. */
  @Synchronized
  fun note(scope: String, scan: Scan): Scan {
    val note = JSONObject().put("fingerprint", scan.fingerprint).put("text", scan.text)
    writeWhole(noteOf(scope), note.toString().toByteArray())
    return scan
  }

  fun last(scope: String): Scan? {
    val file = noteOf(scope)
    if (!file.exists()) return null
    val note = JSONObject(file.readText())
    val fingerprint = note.getString("fingerprint")
    return Scan(photoOf(scope, fingerprint), fingerprint, note.getString("text")).takeIf { it.photo.exists() }
  }

  fun base64(scope: String, fingerprint: String): String {
    val photo = photoOf(scope, fingerprint)
    if (!photo.exists()) throw FileNotFoundException("No photo $fingerprint is kept here")
    return Base64.encodeToString(photo.readBytes(), Base64.NO_WRAP)
  }

  private fun folderOf(scope: String) = File(root, digest(scope.toByteArray()))

  private fun noteOf(scope: String) = File(folderOf(scope), "last.json")

  private fun photoOf(scope: String, fingerprint: String): File {
    require(FINGERPRINT.matches(fingerprint)) { "Not the fingerprint of a photo" }
    return File(folderOf(scope), "$fingerprint.jpg")
  }

  /** The app may die in the middle of writing. So it writes beside the file, which thus is whole or not there. */
  private fun writeWhole(file: File, content: ByteArray) {
    file.parentFile?.mkdirs()
    val half = File.createTempFile("half", ".tmp", file.parentFile)
    try {
      half.writeBytes(content)
      if (!half.renameTo(file)) throw IOException("The photo could not be kept")
    } finally {
      half.delete()
    }
  }

  /**
   * A photo that nobody took up again for a week goes, together with the note of it when it was the last one: those
   * of a busy store take some 50 MB a day, and tell where its customers live.
   */
  @Synchronized
  fun dropOld() {
    val before = System.currentTimeMillis() - KEPT_FOR
    for (folder in root.listFiles().orEmpty()) {
      for (file in folder.listFiles().orEmpty()) if (file.lastModified() < before) file.delete()
      // Only an empty folder can be deleted.
      folder.delete()
    }
  }

  private fun digest(content: ByteArray): String =
    MessageDigest.getInstance("SHA-256").digest(content).joinToString("") { "%02x".format(it) }

  private companion object {
    val FINGERPRINT = Regex("[0-9a-f]{64}")
    const val KEPT_FOR = 7L * 24 * 60 * 60 * 1000
  }
}
